/*
 * Tests the city's building grid and its camera in a small world that the constructor builds anew
 * for each test. Grid tests call the land and the buildings directly, while selection tests go
 * through the city, which finds buildings by uid. Camera tests feed input events and then run
 * frames, because the camera moves only while frames run. All of them rely on the same layout: the
 * house on columns 0 and 1, the shop on columns 4 and 5, both on rows 0 and 1.
 */
using Client.Tests.Core;
using Client.Worlds.City;
using Engine.Device;
using Engine.Input;
using Engine.Rendering.Views;

namespace Client.Tests.Worlds.City;

/// <summary>A city of 8 by 6 cells of 2 metres; the last column has no ground. Two buildings of 2 by 2 cells stand in it.</summary>
public sealed class CityTests : IDisposable
{
    private readonly World _world = new();
    private readonly ResourceFolder _files = new();
    private readonly MainCity _city;
    private readonly Land _land;
    private readonly Building _house, _shop;

    public CityTests()
    {
        // Takes the ground from column 7 on all six rows. The mixed line ends, the cell outside
        // the grid, the blank line and the words are there to show that loading gets past them.
        _files.Write("data/MapConfigs/mapconfig.txt", "7,0,-1\n7,1,-1\r\n7,2,-1\n7,3,-1\n7,4,-1\n7,5,-1\n99,0,-1\n\nnot a cell\n");
        GameObject root = new("city");
        GameObject ground = new("ground");
        ground.Transform.Parent = root.Transform;
        _land = ground.AddComponent<Land>();
        (_land.unitSize, _land.mapSize, _land.buildingSizeMax) = (new(2f, 2f), new(8f, 6f), 3);
        _house = Place("house", 1);
        _shop = Place("shop", 2);
        _city = root.AddComponent<MainCity>();
        _city.buildingRoot = ground;
        // The grid's sizes and the file have to be in place before this first frame, and the
        // buildings are put on the grid only after it.
        _world.RunFrame(0.1f);
        _land.CreateUsableRange();
        _house.UpdateBuildingData(new(0f, 0f));
        _shop.UpdateBuildingData(new(4f, 0f));
    }

    public void Dispose()
    {
        _world.Dispose();
        _files.Dispose();
    }

    [Fact]
    public void GridSaysWhatFitsWhere()
    {
        // The value is the side of the largest free square that starts at the cell and grows
        // towards higher columns and rows. From (2, 0) the shop at column 4 stops it at 2; from
        // (6, 3) the missing column 7 stops it at 1; from (4, 2) columns 4 to 6 give 3.
        Assert.Equal([0, 2, 0, 1, 3], new[] { (0, 0), (2, 0), (4, 0), (6, 3), (4, 2) }.Select(cell => _land.GetCellUsableRange(cell.Item1, cell.Item2)));
        Assert.True(_land.IsVacant(new(2f, 0f), new(2f, 2f)));
        Assert.False(_land.IsVacant(new(3f, 0f), new(2f, 2f)));
        Assert.False(_land.IsVacant(new(0f, 5f), new(2f, 2f))); // reaches beyond the edge
        Assert.Equal(new(8f, 6f), _land.GetTilePos(new(99f, 0f, 99f)));
        // The grid is centred on the origin and positions beyond it are clamped to the last cell,
        // (7, 5): 7 * 2 - 8 = 6 and 5 * 2 - 6 = 4.
        Assert.Equal(new Vector3(6f, 0.01f, 4f), _land.TilePosToWorldPos(new(8f, 6f)));
        Vector3 atHouse = new(-8f, 0f, -6f);
        Assert.Equal(new(0f, 2f), _land.GetUsablePosBySize(atHouse, rings: 4, size: 3));
        // The nearest fit, (0, 2), is two cells away, which two rings don't reach. The search then
        // returns the cell it started from, though the house stands there, so a result alone
        // doesn't prove that there is room.
        Assert.Equal(new(0f, 0f), _land.GetUsablePosBySize(atHouse, rings: 2, size: 3)); // too far to be found
    }

    [Fact]
    public void WildSizesCostNoMoreThanTheGrid()
    {
        (_land.mapSize, _land.buildingSizeMax) = (new(1000f, 1000f), int.MaxValue);
        // Started again by hand, so that the grid takes on the size that was just set.
        _land.OnStart();
        _house.size = new(1e9f, 1e9f);
        _house.UpdateBuildingData(new(500f, 500f));
        _land.CreateUsableRange();
        // The world's origin lies in cell (500, 500), from which only 500 cells remain to the
        // edge. Starting at 499 leaves exactly 501. This also shows that the huge house, which
        // reaches beyond the edge, took no cells, or it would be in the way.
        Assert.Equal(new(499f, 499f), _land.GetUsablePosBySize(default, int.MaxValue, 501));
        Assert.Equal(new(500f, 500f), _land.GetUsablePosBySize(default, int.MaxValue, 5000)); // there is no such place
    }

    [Fact]
    public void MovedBuildingTakesItsCellsAlongOrGoesBack()
    {
        _house.StartMove();
        _house.Move(3, 0);
        Assert.False(_house.OKMove()); // the shop is in the way
        // A world position is turned into a cell: (-4 + 8) / 2 = 2 and (0 + 6) / 2 = 3.
        _house.Move(new Vector3(-4f, 0f, 0f));
        Assert.True(_house.OKMove());
        Assert.Equal((new(2f, 3f), BuildingStatus.Landed), (_house.curPos, _house.buildingStatus));
        _house.StartMove();
        _house.Move(0, 0);
        _house.CancelMove();
        // Cancelling returns the house to where it last landed, (2, 3), and not to its first
        // place, which stays free.
        Assert.False(_land.IsVacant(new(2f, 3f), Vector2.One));
        Assert.True(_land.IsVacant(new(0f, 0f), new(2f, 2f)));
    }

    [Fact]
    public void CellsAreNeitherLostNorTakenFromOthers()
    {
        _house.Select();
        _house.UpdateBuildingData(new(0f, 0f)); // isn't in its own way
        Assert.Equal(BuildingStatus.Landed, _house.buildingStatus);
        Building copy = _city.GetNewBuilding(1)!; // nobody has the house yet
        Assert.Same(_house, copy);
        _house.uid = "a";
        copy = _city.GetNewBuilding(1)!;
        Assert.NotSame(_house, copy);
        copy.StartMove();
        copy.CancelMove(); // it never had a place of its own
        Assert.Equal(BuildingStatus.None, copy.buildingStatus);
        // Cancelling the copy must not free the cell on which the house stands.
        Assert.False(_land.IsVacant(new(0f, 0f), Vector2.One));
        _house.Select();
        _house.DeleteReilding();
        Assert.True(_land.IsVacant(new(0f, 0f), new(2f, 2f)));
        _world.RunFrame(0.1f);
        // A deleted building isn't destroyed: by the next frame it is sunk far below the ground,
        // ready to be handed out again.
        Assert.Equal(-1000f, _house.Transform.LocalPosition.Y);
    }

    [Fact]
    public void DragsMoveTheViewOverTheGroundAtItsHeight()
    {
        Camera camera = new GameObject("eye").AddComponent<Camera>();
        (_city.sceneCamera, _city.goCamera, _city.dragRate) = (camera, camera.GameObject, 0.05f);
        (camera.Transform.Position, camera.Transform.EulerAngles) = (new(0f, 10f, -5f), new(50f, 0f, 0f));
        UserInput.Feed(InputEvent.MouseMoved(new(100f, 100f)));
        UserInput.Feed(InputEvent.MouseDown(0));
        // This frame only records where the drag begins; the next one moves the camera by the
        // difference.
        _world.RunFrame(0.02f);
        UserInput.Feed(InputEvent.MouseMoved(new(100f, 160f)));
        _world.RunFrame(0.02f);
        Assert.Equal((0f, 10f), (camera.Transform.Position.X, camera.Transform.Position.Y));
        // Dragging up by 60 pixels moves the camera back from -5, as if the ground were pulled
        // along. The range is wide because only the direction and the rough size matter here.
        Assert.InRange(camera.Transform.Position.Z, -20f, -6f);
    }

    [Theory, InlineData(1f), InlineData(0.1f)]
    public void WheelGoesStraightAheadAboveAHill(float scale)
    {
        Camera camera = LookDownAtAHill();
        _city.zoomScale = scale;
        Vector3 before = camera.Transform.Position;
        UserInput.Feed(InputEvent.WheelTurned(new(0f, 0.1f)));
        _world.RunFrame(0.02f);
        Vector3 movement = camera.Transform.Position - before;
        // A turn of 0.1 moves the camera by 2 at scale 1 on a screen 1080 high, and by 0.2 at
        // scale 0.1. A lower screen gives a longer step.
        Assert.Equal(2f * scale * 1080f / Screen.Height, movement.Length(), 1e-3f);
        Assert.Equal(1f, Vector3.Dot(movement.Normalized(), camera.Transform.Forward), 1e-3f);
    }

    [Fact]
    public void HeldGroundStaysUnderThePointerAndTheFingers()
    {
        Camera camera = LookDownAtAHill();
        _city.holdsGround = true;
        Vector3 held = GroundUnder(100f, 100f);
        UserInput.Feed(InputEvent.MouseMoved(new(100f, 100f)));
        UserInput.Feed(InputEvent.MouseDown(0));
        _world.RunFrame(0.02f);
        // The last step is a single pixel, so even the smallest movement has to keep the ground
        // under the pointer.
        foreach (Vector2 pointer in (Vector2[])[new(130f, 110f), new(90f, 160f), new(91f, 160f)])
        {
            UserInput.Feed(InputEvent.MouseMoved(pointer));
            _world.RunFrame(0.02f);
            AssertSeenAt(pointer, held);
        }
        UserInput.Feed(InputEvent.MouseUp(0));
        _world.RunFrame(0.02f);
        _world.RunFrame(0.02f);

        // Measured only after the mouse is released and two more frames have run, so that both
        // points belong to the view in which the fingers touch down.
        Vector3 left = GroundUnder(80f, 120f), right = GroundUnder(160f, 120f);
        UserInput.Feed(InputEvent.TouchBegan(1, new(80f, 120f)));
        UserInput.Feed(InputEvent.TouchBegan(2, new(160f, 120f)));
        _world.RunFrame(0.02f);
        UserInput.Feed(InputEvent.TouchMoved(1, new(70f, 120f)));
        // The fingers go from 80 to 110 pixels apart and their middle from 120 to 125, so the
        // camera has to come closer and shift at once to keep both points in place.
        UserInput.Feed(InputEvent.TouchMoved(2, new(180f, 120f)));
        _world.RunFrame(0.02f);
        AssertSeenAt(new(70f, 120f), left);
        AssertSeenAt(new(180f, 120f), right);

        Vector3 GroundUnder(float x, float y)
        {
            Ray ray = camera.ScreenPointToRay(new(x, y, 0f));
            // Finds where the ray meets the level of the city. In the middle of the view the ray
            // falls by sin 50° = 0.766 per unit, so a height of 10 gives a distance of about 13.
            // It needs a ray that points downwards.
            return ray.PointAt((ray.Origin.Y - _city.Transform.Position.Y) / -ray.Direction.Y);
        }

        void AssertSeenAt(Vector2 expected, Vector3 point)
        {
            Vector3 seen = camera.WorldToScreenPoint(point);
            Assert.InRange(Vector2.Distance(expected, new(seen.X, seen.Y)), 0f, 0.5f);
        }
    }

    [Fact]
    public void NewBuildingsAreThoseThatNobodyHas()
    {
        HashSet<Building> given = [];
        for (int i = 0; i < 30; i++)
        {
            Building building = _city.GetNewBuilding(1)!;
            // Asking again gives the same building until a uid is set; only the uid marks it as
            // taken.
            Assert.Same(building, _city.GetNewBuilding(1));
            building.uid = $"{i}";
            Assert.True(given.Add(building));
        }
        // The first of the 30 is the house itself, so 29 copies are made, and the shop makes 31.
        Assert.Equal(31, _city.buildingsList.Length); // and the shop
        Building free = given.Last();
        free.DeleteReilding();
        Assert.Same(free, _city.GetNewBuilding(1));
        free.GameObject.DestroyNow();
        Assert.NotSame(free, _city.GetNewBuilding(1));
        Assert.Null(_city.GetNewBuilding(7));
        _shop.id = 7;
        // The id is looked up at the time of the call, so a change made after the start counts.
        Assert.Same(_shop, _city.GetNewBuilding(7));
    }

    [Fact]
    public void ChoosingAnotherBuildingPutsTheFormerOneBack()
    {
        (_house.uid, _shop.uid) = ("a", "b");
        _city.SetBuildingSelectAndMove("a");
        _house.Move(0, 3);
        // Choosing the shop cancels the unfinished move of the house, which returns to (0, 0).
        _city.SetBuildingSelect("b");
        Assert.Equal((BuildingStatus.Landed, Vector2.Zero), (_house.buildingStatus, _house.curPos));
        _city.SetBuildingSelect("a");
        Assert.Equal((BuildingStatus.Select, BuildingStatus.Landed), (_house.buildingStatus, _shop.buildingStatus));
        _city.SetSelectBuildingMove();
        _house.Move(3, 0);
        _city.SetSelectBuildingOK();
        Assert.Same(_house, _city.SelectBuilding); // it doesn't fit, so it is still being moved
        _city.SetSelectBuildingCancel();
        Assert.Null(_city.SelectBuilding);
        Assert.False(_land.IsVacant(Vector2.Zero, Vector2.One));
    }

    [Fact]
    public void CityGoesOnWhenTheBuildingInHandIsGone()
    {
        _house.uid = "a";
        _city.goGrid = new("grid");
        _city.SetBuildingSelectAndMove("a");
        _house.GameObject.DestroyNow();
        // Destroying the building doesn't hide the grid; that waits for the cancel, which has to
        // work without a building.
        Assert.True(_city.goGrid.ActiveSelf);
        _city.SetSelectBuildingCancel();
        Assert.False(_city.goGrid.ActiveSelf);
        Assert.Null(_city.SelectBuilding);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void CameraComesBackFromTheBuildingThatItLookedAt(bool isGone)
    {
        _house.uid = "a";
        _house.goForceCameraRoot = new("viewpoint");
        _house.goForceCameraRoot.Transform.Position = new(9f, 9f, 9f);
        _city.goCamera = new("eye");
        _city.OnStart();
        _city.SetBuildingSelect("a");
        _city.SetSelectBuildingForce();
        Run();
        Assert.Equal(new(9f, 9f, 9f), _city.goCamera.Transform.Position);
        if (isGone)
        {
            _house.goForceCameraRoot.DestroyNow();
            _house.GameObject.DestroyNow();
        }
        else
        {
            // No frame runs between these two calls, so the camera is still at the viewpoint when
            // it is sent there again. If the city took that for the place to return to, the camera
            // would end at (9, 9, 9) instead of zero.
            _city.SetBuildingSelect("a"); // the camera begins to come back
            _city.SetSelectBuildingForce();
            Run();
        }
        _city.SetSelectBuildingCancel();
        Run();
        Assert.Equal(Vector3.Zero, _city.goCamera.Transform.Position);

        void Run()
        {
            // 1.5 seconds in all, enough for the camera to finish its way.
            for (int i = 0; i < 15; i++)
                _world.RunFrame(0.1f);
        }
    }

    private Camera LookDownAtAHill()
    {
        Camera camera = new GameObject("eye").AddComponent<Camera>();
        // The city is raised to 12 with the camera 10 above it, so a calculation that takes the
        // ground to be at height 0 gives wrong results.
        _city.Transform.Position = new(0f, 12f, 0f);
        (camera.Transform.Position, camera.Transform.EulerAngles) = (new(0f, 22f, -8f), new(50f, 0f, 0f));
        (_city.sceneCamera, _city.goCamera, _city.carmeraRadius, _city.cameraRadiusChangeValue) = (camera, camera.GameObject, 5f, 0f);
        (_city.cameraMoveMin, _city.cameraMoveMax) = (13f, 40f);
        return camera;
    }

    private Building Place(string name, int id)
    {
        GameObject thing = new(name);
        // The building has no uid yet and covers no cells until UpdateBuildingData gives it a
        // place.
        thing.Transform.Parent = _land.Transform;
        Building building = thing.AddComponent<Building>();
        (building.goRoot, building.id, building.size) = (thing, id, new(2f, 2f));
        return building;
    }
}
