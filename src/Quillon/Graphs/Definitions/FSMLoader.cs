/*
 * Turns the records of a state machine into live states and transitions for GraphLoader, which
 * makes the shells and calls Fill on each. Fill works in order: the elements first, then the
 * default state, then Connect, which joins states by name and so needs all elements to be there. A
 * false result makes GraphLoader drop and release that machine.
 */
namespace Quillon.Graphs;

/// <summary>What is special about definitions of state machines.</summary>
internal sealed class FSMLoader : GraphLoader<FiniteStateMachine, JSONMultipleFSMs, JSONFiniteStateMachineClass>
{
    /// <summary>
    /// Gathered once for each loader; the Class text of a record picks from these.
    /// </summary>
    private readonly Dictionary<string, JSONFactoryClass> m_states = FindClasses<IFSMState>();
    private readonly Dictionary<string, JSONFactoryClass> m_transitions = FindClasses<IFSMTransition>();

    protected override string Kind => "FSM";

    protected override string PartsOf => "states, and transitions";

    protected override GraphManager<FiniteStateMachine> Manager => FSMManager.GetManager();

    protected override string NameOf(JSONFiniteStateMachineClass record) => record.Name;

    /// <summary>
    /// An InvalidOperationException from here is reported by Build, which then skips this machine
    /// alone.
    /// </summary>
    protected override FiniteStateMachine MakeShell(string name, bool isOverwriteOk) => new(name, isOverwriteOk);

    protected override bool Fill(FiniteStateMachine fsm, JSONFiniteStateMachineClass record, List<string> errors)
    {
        (fsm.DoMultipleTransitions, fsm.UpdateTransientStates) = (record.DoMultipleTransitions, record.UpdateTransientStates);
        // The single & runs both calls, so broken transitions are reported even when states have
        // failed.
        bool isSound = MakeAll(record.States ?? [], "state", state => Make<IFSMState>(m_states, fsm, state), static state => state.ToString(), errors)
            & MakeAll(record.Transitions ?? [], "transition", transition => Make<IFSMTransition>(m_transitions, fsm, transition), static transition => transition.ToString(), errors);
        // An empty name is allowed and leaves DefaultState as the shell has it; a name that is not
        // found fails the machine.
        if (isSound && !string.IsNullOrEmpty(record.DefaultState) && (fsm.DefaultState = fsm.States.GetValueOrDefault(record.DefaultState)) is null)
        {
            Report(errors, $"Failed to find default state '{record.DefaultState}'.");
            return false;
        }
        return isSound && Connect(fsm, record, errors);
    }

    /// <summary>
    /// Serves states too, as JSONStateClass derives from JSONTransitionClass. Nothing here adds the
    /// result to the machine, yet Fill and Connect look for it there, so constructing it has to do
    /// that.
    /// </summary>
    private static object? Make<T>(Dictionary<string, JSONFactoryClass> classes, FiniteStateMachine fsm, JSONTransitionClass record) where T : class =>
        JSONClassFactory.ConstructInstance<T>(classes, record.Class, [fsm, (DynamicIdentifier)record.Name, record.CtorArgs]);

    private static bool Connect(FiniteStateMachine fsm, JSONFiniteStateMachineClass record, List<string> errors)
    {
        bool isSound = true;
        foreach (JSONStateClass state in record.States ?? [])
        {
            foreach (JSONStateTransition way in state.StateTransitions ?? [])
            {
                // Both names are looked up before the test, so that both can be reported.
                IFSMState? toState = Find(fsm.States, way.ToState, "state");
                IFSMTransition? transition = Find(fsm.Transitions, way.Transition, "transition");
                // After a first miss nothing more is joined, but the search goes on for the
                // messages. With the second of three ways broken, the first is added, and the
                // third is only checked.
                if (isSound)
                {
                    fsm.States[state.Name].AddTransition(transition!, toState!);
                }

                T? Find<T>(IReadOnlyDictionary<DynamicIdentifier, T> among, string name, string kind) where T : class
                {
                    if (!among.TryGetValue(name, out T? found))
                    {
                        isSound = false;
                        Report(errors, $"Failed to find {kind} '{name}' when creating state transitions for state '{state.Name}'.");
                    }
                    return found;
                }
            }
        }
        return isSound;
    }
}
