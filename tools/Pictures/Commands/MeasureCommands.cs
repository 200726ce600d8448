using Corvane.App;
using Corvane.Screens.Flow;
using Corvane.Ui.Binding;
using Corvane.Ui.Framework;
using Engine;

namespace Pictures.Commands;

/// <summary>Tells how quick the game is, and what keys cannot reach.</summary>
internal static class MeasureCommands
{
    public static readonly Command[] All =
    [
        new("speed=SECONDS", "tells how long frames of the race take, over so many seconds, each followed by three that are not drawn", static (stage, value) => new FrameSpeed(stage.Game).Measure((int)Command.Number(value))),
        new("speeds=SECONDS", "the same for a race on every course", static (stage, value) => new FrameSpeed(stage.Game).MeasureAllCourses((int)Command.Number(value))),
        new("pages", "tells how long each page takes to open from home, and what it costs at rest", static (stage, _) =>
        {
            AppFlow.Instance!.OpenMenus();
            stage.Wait(2);
            new PageSpeed(stage).MeasureAll();
        }),
        new("allocations=SECONDS", "tells how many frames of the race take new memory, and which parts of them", static (stage, value) => FrameAllocations.Measure(stage, Command.Number(value))),
        new("debug", "the game has what debug=on gives developers, such as figures with hold=LeftControl press=Tab", static (stage, _) => DeveloperMode.Open(stage.Game)),
        new("reach", "tells which controls of the open page arrow keys do not lead to", static (stage, _) =>
        {
            foreach (string line in KeyWalk.FindUnreached(stage.Step))
            {
                Console.WriteLine(line);
            }
        }),
        new("selected", "tells which control keys and gamepads are at", static (_, _) =>
            Console.WriteLine(QXSelectableController.Instance.OrNull()?.CurrentlySelected.OrNull() is { } control ? KeyWalk.PathOf(control) : "nothing")),
        new("glue", "tells what the elements of all glue graphs hold now", static (_, _) => TellGraphs()),
    ];

    private static void TellGraphs()
    {
        var graphs = new List<Glue>();
        Scenes.FindComponents(includeInactive: false, graphs);
        foreach (Glue graph in graphs)
        {
            Console.WriteLine($"{graph.SceneObject.Name}: {string.Join(", ", GlueDebug.GetValues(graph.Runtime).Select(element => $"{element.Guid} = {element.Value}"))}");
        }
    }
}
