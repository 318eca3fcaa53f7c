namespace Client.Update.Panels;

/// <summary>Holds the one loader of the update's panels.</summary>
public static class UpdateUiLoaderHolder
{
    private static readonly UpdateUiLoader Loader = new();

    public static UpdateUiLoader GetLoader() => Loader;
}
