Console.WriteLine("The game server isn't built yet.");
