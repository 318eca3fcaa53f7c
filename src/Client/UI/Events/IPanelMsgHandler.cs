namespace Client.UI.Events;

/// <summary>Lets the script of a panel hear what happens to its controls.</summary>
public interface IPanelMsgHandler
{
    /// <summary>Takes over registry references to the table of functions and to the table that they get.</summary>
    void setMsgTable(int messageTableRef, int selfTableRef);

    /// <summary>Listens to all controls under an object that are there now. Those of another panel move to this one.</summary>
    void Touch(GameObject root);
}
