namespace Bindings.Wrappers;

internal static unsafe partial class GUIMsgHandlerWrap
{
    public static int SetMsgTable(nint L) => PanelMsgHandlers.SetMsgTable(L);

    public static int Touch(nint L) => PanelMsgHandlers.Touch(L);
}
