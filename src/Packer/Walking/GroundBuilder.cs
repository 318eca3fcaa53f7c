using System.Text;
using Engine.Assets;
using Engine.Scene;
using HLVEngine.Navigation;

namespace Packer.Walking;

/// <summary>Makes the walkable ground of each map: the file "isle.ground" for the template "isle.template.json".</summary>
public static class GroundBuilder
{
    private const string MapExtension = ".template.json";

    /// <summary>Cells between the middle of a body and whatever is in its way.</summary>
    private const int BodyCells = 2;

    /// <summary>Cells between the corners within the ground, which follow its hills.</summary>
    private const int InnerCells = 3 * Survey.CellsPerMetre;

    /// <summary>Makes the ground of all maps that have changed since, or of which a part has.</summary>
    /// <param name="content">The maps.</param>
    /// <param name="folder">Gets the files, laid out like the content.</param>
    /// <exception cref="ContentException">A map is damaged.</exception>
    public static void Refresh(ContentTree content, string folder)
    {
        foreach (ContentFile map in content.FilesOf("maps").Where(file => file.Path.EndsWith(MapExtension, StringComparison.OrdinalIgnoreCase)))
        {
            string target = Path.Join(folder, map.Path[..^MapExtension.Length] + ".ground");
            string stampFile = Path.Join(folder, "stamps", map.Path); // no package has this folder
            MapScene scene = new(content, map);
            string stamp = string.Join('\n', [$"{typeof(GroundFile).Module.ModuleVersionId}", .. scene.Files.Select(part => part.Stamp)]);
            if (File.Exists(target) && File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp)
                continue;
            using World world = new();
            Survey survey = new(scene.Place());
            SafeFile.Write(target, GroundFile.Write(Build(survey)));
            SafeFile.Write(stampFile, Encoding.UTF8.GetBytes(stamp));
        }
    }

    internal static GroundMap Build(Survey survey)
    {
        bool[,] hasRoom = FindRoom(survey);
        List<List<Corner>> outline = Outline.Of(HasRoom, survey.Columns, survey.Rows);
        List<Corner> triangles = Triangulation.Fill(outline, InnerCorners());
        Corner[] corners = [.. triangles.Distinct()];
        Dictionary<Corner, int> indices = corners.Select((corner, i) => (corner, i)).ToDictionary();
        return new(
            [.. corners.Select(corner => survey.PointAt(corner))], [.. triangles.Select(corner => indices[corner])],
            BodyCells * Survey.CellSize, Survey.BodyHeight, FindCells(survey));

        bool HasRoom(int column, int row) => column >= 0 && row >= 0 && column < survey.Columns && row < survey.Rows && hasRoom[column, row];

        IEnumerable<Corner> InnerCorners()
        {
            for (int x = InnerCells; x < survey.Columns; x += InnerCells)
            {
                for (int z = InnerCells; z < survey.Rows; z += InnerCells)
                {
                    if (IsWide(x, z))
                        yield return new(2 * x, 2 * z);
                }
            }
        }

        bool IsWide(int column, int row)
        {
            const int wide = InnerCells / 3;
            for (int x = column - wide; x < column + wide; x++)
            {
                for (int z = row - wide; z < row + wide; z++)
                {
                    if (!HasRoom(x, z))
                        return false;
                }
            }
            return true;
        }
    }

    /// <summary>The cells where the middle of a body can be. None touches another with a corner alone.</summary>
    private static bool[,] FindRoom(Survey survey)
    {
        bool[,] hasRoom = new bool[survey.Columns, survey.Rows];
        for (int x = 0; x < survey.Columns; x++)
        {
            for (int z = 0; z < survey.Rows; z++)
                hasRoom[x, z] = Fits(x, z);
        }
        bool isDone;
        do
        {
            isDone = true;
            for (int x = 1; x < survey.Columns; x++)
            {
                for (int z = 1; z < survey.Rows; z++)
                {
                    if (hasRoom[x, z] == hasRoom[x - 1, z - 1] && hasRoom[x - 1, z] == hasRoom[x, z - 1] && hasRoom[x, z] != hasRoom[x - 1, z])
                        isDone = hasRoom[x, z] = hasRoom[x - 1, z] = false;
                }
            }
        }
        while (!isDone);
        return hasRoom;

        bool Fits(int column, int row)
        {
            for (int x = -BodyCells; x <= BodyCells; x++)
            {
                for (int z = -BodyCells; z <= BodyCells; z++)
                {
                    if (x * x + z * z <= BodyCells * BodyCells && !survey.IsFree(column + x, row + z))
                        return false;
                }
            }
            return true;
        }
    }

    /// <summary>The square metres in which nothing is in the way.</summary>
    private static WalkBitmap FindCells(Survey survey)
    {
        byte[] bits = new byte[(survey.Width * survey.Length + 7) / 8];
        for (int cell = 0; cell < survey.Width * survey.Length; cell++)
        {
            bool isFree = true;
            for (int part = 0; part < Survey.CellsPerMetre * Survey.CellsPerMetre; part++)
            {
                isFree &= survey.IsFree(
                    cell % survey.Width * Survey.CellsPerMetre + part % Survey.CellsPerMetre,
                    cell / survey.Width * Survey.CellsPerMetre + part / Survey.CellsPerMetre);
            }
            if (isFree)
                bits[cell / 8] |= (byte)(1 << (cell % 8));
        }
        return new(survey.Left, survey.Near, survey.Width, bits);
    }
}
