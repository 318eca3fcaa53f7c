namespace Client.Update.Panels;

/// <summary>Holds the one loader of the update's panels.</summary>
public static class UpdateUiLoaderHolder
{
    public static UpdateUiLoader GetLoader() => World.Current.System<UpdateUiLoader>();
}
