/*
 * Reads a folder and then steps, each a name or name=value, and runs them in order on one stage
 * until one fails. Names are checked before the stage is made, so a misspelt one stops the program
 * early. With the Listen option, further lines are then split and run in the same way.
 */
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
(string Name, string Value)[] steps = Split(args.Skip(1));
// When no step is unknown, FirstOrDefault gives a default tuple whose Name is null, and the
// pattern does not match.
if (steps.FirstOrDefault(step => !StartOptions.Has(step.Name) && !commands.Any(command => command.Name == step.Name)).Name is { } unknown)
{
    Console.Error.WriteLine($"unknown command '{unknown}'");
    return 1;
}
using var stage = new Stage(args[0], new StartOptions(steps));
if (!steps.Where(step => !StartOptions.Has(step.Name)).All(Run))
{
    return 1;
}
if (steps.Any(static step => step.Name == StartOptions.Listen))
{
    stage.Listen(line => Array.TrueForAll(Split(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)), Run));
}
return 0;

// Splits at the first '=' only: "a=b=c" gives "a" and "b=c", and a bare "a" gets an empty value.
static (string Name, string Value)[] Split(IEnumerable<string> words) => [.. words.Select(word => word.Split('=', 2)).Select(parts => (parts[0], parts.ElementAtOrDefault(1) ?? ""))];

bool Run((string Name, string Value) step)
{
    try
    {
        // Names from lines that were listened to have not been checked before, so they can still
        // be unknown here.
        Command command = Array.Find(commands, one => one.Name == step.Name) ?? throw new UnknownNameException(step.Name, commands.Select(static one => one.Name));
        command.Run(stage, step.Value);
        return true;
    }
    catch (MistakenCommandException mistake)
    {
        Console.Error.WriteLine($"{step.Name}: {mistake.Message}");
        return false;
    }
}
