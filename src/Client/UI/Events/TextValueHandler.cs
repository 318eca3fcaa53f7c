/*
 * Hands its listener a control's object with a text, expecting no result.
 */
namespace Client.UI.Events;

public delegate void TextValueHandler(GameObject control, string text);
