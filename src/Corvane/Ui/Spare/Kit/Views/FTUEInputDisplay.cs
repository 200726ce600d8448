using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Tells the player in a step of the tutorial what to press.</summary>
public sealed class FTUEInputDisplay : Component
{
    private readonly ViewGameInput m_inputView = null!;
    private readonly GameInput m_input;
    private readonly string m_stringID = "";

    protected override void Start() => m_inputView.Setup(new ViewGameInputParameters(m_input, m_stringID.Length > 0 ? StringTable.GetString(m_stringID) : ""));
}
