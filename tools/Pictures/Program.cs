using Pictures;
using Pictures.Commands;

// Plays the game without a display, at its own pace, and saves what is seen. Without arguments it lists what it can do.
Command[] commands = [.. RaceCommands.All, .. RacerCommands.All, .. PageCommands.All, .. ServerCommands.All, .. DeviceCommands.All, .. PictureCommands.All, .. MeasureCommands.All];
if (args.Length == 0)
{
    Console.WriteLine("Pictures FOLDER COMMAND...");
    foreach (string line in StartOptions.Help.Concat(commands.Select(command => command.ToString())))
    {
        Console.WriteLine("  " + line);
    }
    return 0;
}
(string Name, string Value)[] steps = [.. args.Skip(1).Select(arg => arg.Split('=', 2)).Select(parts => (parts[0], parts.ElementAtOrDefault(1) ?? ""))];
if (steps.FirstOrDefault(step => !StartOptions.Has(step.Name) && !commands.Any(command => command.Name == step.Name)).Name is { } unknown)
{
    Console.Error.WriteLine($"unknown command '{unknown}'");
    return 1;
}
using var stage = new Stage(args[0], new StartOptions(steps));
foreach ((string name, string value) in steps.Where(step => !StartOptions.Has(step.Name)))
{
    try
    {
        commands.First(command => command.Name == name).Run(stage, value);
    }
    catch (UnknownNameException mistake)
    {
        Console.Error.WriteLine($"{name}: {mistake.Message}");
        return 1;
    }
}
return 0;
