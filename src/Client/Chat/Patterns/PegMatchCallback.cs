namespace Client.Chat.Patterns;

/// <summary>Gives the position after what it accepts at a position, or a negative number. It must answer the same each time.</summary>
public delegate int PegMatchCallback(string subject, int position);
