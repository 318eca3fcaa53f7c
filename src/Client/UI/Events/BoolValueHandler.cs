/*
 * Describes a method that receives a control and its on/off state.
 */
namespace Client.UI.Events;

public delegate void BoolValueHandler(GameObject control, bool isOn);
