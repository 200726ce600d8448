using Corvane.Race.Track;

namespace Corvane.Race.Simulation;

/// <summary>Charges every dash pad that its racer drives over, for those behind it.</summary>
public sealed class DashpadCharger : Component
{
    private static readonly Action<Dashpad> s_charge = dashpad => dashpad.Charge();

    private Character m_character = null!;

    public void SetUp(Character character)
    {
        m_character = character;
        character.OnHitDashpad += s_charge;
    }

    protected override void OnDestroy()
    {
        if (m_character != null)
        {
            m_character.OnHitDashpad -= s_charge;
        }
    }
}
