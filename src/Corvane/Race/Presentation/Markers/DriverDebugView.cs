using Corvane.Race.Ai;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Tells developers over a computer driver's kart what it has decided.</summary>
public sealed class DriverDebugView : Component
{
    private readonly Text m_behaviourName = null!;
    private ControllerAI? m_driver;

    protected override void Start() => m_driver = GetComponentInParent<Character>().OrNull()?.Controller as ControllerAI;

    protected override void Update() => m_behaviourName.Content = m_driver.OrNull()?.BehaviourName ?? "";
}
