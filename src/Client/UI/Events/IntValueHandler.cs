/*
 * Describes a method that receives a control and an index.
 */
namespace Client.UI.Events;

public delegate void IntValueHandler(GameObject control, int index);
