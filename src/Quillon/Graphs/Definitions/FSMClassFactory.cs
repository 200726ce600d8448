using System.Collections;
using System.Text;

namespace Quillon.Graphs;

/// <summary>Builds state machines from their definitions, and writes such definitions.</summary>
public static class FSMClassFactory
{
    private static readonly FSMLoader s_loader = new();

    /// <summary>Steps that read a file of the content and build its machines.</summary>
    /// <param name="relativePath">The file.</param>
    /// <param name="onDone">Gets the machines and what was wrong, once; either may be null.</param>
    /// <param name="reuseExisting">Machines that are there already are held once more, and not built.</param>
    /// <param name="isOverwriteOk">New machines may take the places of others of their names.</param>
    public static IEnumerator ConstructFSMsFromFile(string relativePath, Action<Dictionary<string, FiniteStateMachine>?, List<string>?> onDone, bool reuseExisting, bool isOverwriteOk) =>
        s_loader.LoadFile(null, relativePath, (graphs, errors) => onDone(graphs, errors), reuseExisting, isOverwriteOk);

    /// <summary>The same with a text, whose includes lie in a folder, or in the content.</summary>
    public static IEnumerator ConstructFSMs(string text, Action<Dictionary<string, FiniteStateMachine>?, List<string>?> onDone, string? includeFolder, bool reuseExisting, bool isOverwriteOk) =>
        s_loader.Load(text, (graphs, errors) => onDone(graphs, errors), includeFolder, reuseExisting, isOverwriteOk);

    /// <summary>A machine as a definition describes it, without what belongs to the graph editor.</summary>
    public static JSONFiniteStateMachineClass GenerateJSONFiniteStateMachineClass(FiniteStateMachine fsm) => new()
    {
        Name = fsm.Id.Name,
        DefaultState = fsm.DefaultState?.StateId.Name ?? "",
        DoMultipleTransitions = fsm.DoMultipleTransitions,
        UpdateTransientStates = fsm.UpdateTransientStates,
        Transitions = [.. fsm.Transitions.Values.Select(static one => new JSONTransitionClass { Class = one.GetType().Name, Name = one.TransitionId.Name, CtorArgs = one.SerialiseRuntimeToJSON() })],
        States =
        [
            .. fsm.States.Values.Select(static state => new JSONStateClass
            {
                Class = state.GetType().Name,
                Name = state.StateId.Name,
                CtorArgs = state.SerialiseRuntimeToJSON(),
                StateTransitions = [.. state.GetStateTransitions().Select(static way => new JSONStateTransition { Transition = way.Transition.TransitionId.Name, ToState = way.ToState.StateId.Name })],
            }),
        ],
    };

    /// <summary>Writes a machine, with those that it runs, to a file.</summary>
    /// <param name="fsm">The machine; null for all that there are.</param>
    /// <param name="path">The whole path.</param>
    /// <param name="replace">Whether there may be such a file already.</param>
    /// <param name="extension">What the path has to end in.</param>
    public static void SerialiseFSMsToFile(FiniteStateMachine? fsm, string path, bool replace, string extension = ".json")
    {
        if (string.IsNullOrWhiteSpace(path))
        {
            QXOutput.LogError("Unable to serialise FSM, path is empty or whitespace");
        }
        else if (!path.EndsWith(extension, StringComparison.Ordinal))
        {
            QXOutput.LogError($"Unable to serialise FSM, file extension is not '{extension}'");
        }
        else if (!replace && File.Exists(path))
        {
            QXOutput.LogError($"Unable to serialise FSM, file exists at {path}");
        }
        else
        {
            IEnumerable<FiniteStateMachine> written = fsm is null ? FSMManager.GetManager().Graphs : fsm.GetDependencies().Prepend(fsm).Distinct();
            var file = new JSONMultipleFSMs { FSMs = [.. written.Select(GenerateJSONFiniteStateMachineClass)] };
            SafeFile.Replace(path, Encoding.UTF8.GetBytes(PlainJson.Write(file, isIndented: true)));
        }
    }
}
