namespace Corvane.Ui.Lists;

/// <summary>One of the <see cref="QXPips"/>; the scene says how it looks.</summary>
public sealed class QXPipsElement : Component
{
    private readonly EngineEvent m_onActivate = new();
    private readonly EngineEvent m_onDeactivate = new();

    internal void SetLit(bool isLit) => (isLit ? m_onActivate : m_onDeactivate).Invoke();
}
