using Corvane.Localisation;
using Corvane.Screens.Flow;

namespace Corvane.Screens.Lobby;

/// <summary>Lets the player choose the rules of a practice race.</summary>
public sealed class RaceKindSetup : Component
{
    private readonly LocalisedUIString m_label = null!;
    private PracticeRaceChoice? m_choice;

    public void Setup(PracticeRaceChoice choice)
    {
        m_choice = choice;
        Move(0);
    }

    public void Action_Next() => Move(1);

    public void Action_Previous() => Move(-1);

    private void Move(int steps)
    {
        if (m_choice is not null)
        {
            int count = PracticeRaceKind.All.Length;
            m_choice.Kind = PracticeRaceKind.All[(PracticeRaceKind.All.IndexOf(m_choice.Kind) + steps + count) % count];
            m_label.Identifier = StringTable.GetStringID(m_choice.Kind.Label);
        }
    }
}
