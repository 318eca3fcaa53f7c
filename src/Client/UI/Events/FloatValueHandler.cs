/*
 * Describes a method that receives a control and its fractional value.
 */
namespace Client.UI.Events;

public delegate void FloatValueHandler(GameObject control, float value);
