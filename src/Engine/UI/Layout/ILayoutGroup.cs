namespace Engine.UI.Layout;

/// <summary>A controller that lays out its children, so that their needs change its own.</summary>
public interface ILayoutGroup : ILayoutController;
