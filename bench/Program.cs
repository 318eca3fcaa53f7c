using System.Reflection;
using Bench;

// Measures hot paths and prints them as a table: dotnet run -c Release --project bench [-- NAME ...]
ComponentTypes.Add(typeof(Client.App.EntryPoint).Assembly);
Client.Core.GameLayers.Install();
Report report = new();
foreach (Type type in Assembly.GetExecutingAssembly().GetTypes().Where(type => type.IsSubclassOf(typeof(Measurement))).OrderBy(type => type.Name))
{
    if (args.Length == 0 || args.Any(name => type.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase)))
        ((Measurement)Activator.CreateInstance(type)!).Run(report);
}
