using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Says which key or button of the player's device does something, and what. For mouse and fingers it says nothing.</summary>
public sealed class ViewGameInput : ViewBase<ViewGameInputParameters>
{
    private readonly string m_fallbackStringID = "";
    private ViewGameInputParameters? m_shown;

    public Bindable<Sprite?> Icon { get; } = new();

    /// <summary>What stands on a key that has no sign of its own.</summary>
    public Bindable<string> KeyName { get; } = new("");

    public Bindable<string> Action { get; } = new("");

    public Bindable<bool> Valid { get; } = new();

    protected override void OnSetup(ViewGameInputParameters parameters)
    {
        m_shown = parameters;
        ControlMapping.OnUpdateLastInputType += Refresh;
        AtShutdown(() => ControlMapping.OnUpdateLastInputType -= Refresh);
        Refresh(ControlMapping.LastInputType);
    }

    protected override void OnDestroy() => Shutdown();

    private void Refresh(InputType type)
    {
        string text = m_shown!.Text.Length > 0 ? m_shown.Text : m_fallbackStringID.Length > 0 ? StringTable.GetString(m_fallbackStringID) : "";
        (Icon.Value, KeyName.Value) = InputGlyph.For(m_shown.Input, type);
        Action.Value = Icon.Value == null ? "" : text;
        Valid.Value = Action.Value.Length > 0;
    }
}
