using Client.Update.Program;

namespace Client.Update.Panels;

/// <summary>Takes the answer to a message box.</summary>
public sealed class UpdateMessageBoxRecord : UpdateRecordA<MsgBoxResult>;
