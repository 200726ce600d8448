namespace Corvane.Ui.Lists;

/// <summary>One of the <see cref="QXPips"/>; the scene says how it looks.</summary>
public sealed class QXPipsElement : Component
{
    private readonly EngineEvent m_onActivate = new();
    private readonly EngineEvent m_onDeactivate = new();

    /// <summary>Come in place of the others when the row appears, so that nothing moves then.</summary>
    private readonly EngineEvent m_onInitialiseActive = new();
    private readonly EngineEvent m_onInitialiseInactive = new();

    internal void Initialise(bool isLit) => (isLit ? m_onInitialiseActive : m_onInitialiseInactive).Invoke();

    internal void SetLit(bool isLit) => (isLit ? m_onActivate : m_onDeactivate).Invoke();
}
