using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Lets the player choose the rules of a practice race.</summary>
public sealed class RaceKindSetup : Component
{
    private static readonly (string Label, RaceMode Mode, GameplayModifier[] Modifiers)[] s_kinds =
    [
        ("LABEL_RACE_KIND_PLAIN", RaceMode.Team2P, []),
        ("LABEL_RACE_KIND_SPEED_GATES", RaceMode.Team2P, [GameplayModifier.SpeedGates]),
        ("LABEL_RACE_KIND_GRIMBOT_BLAST", RaceMode.Team2P, [GameplayModifier.GrimbotBlast]),
        ("LABEL_RACE_KIND_SLIPSTREAM_MAYHEM", RaceMode.Team2P, [GameplayModifier.SlipstreamMayhem]),
        ("LABEL_RACE_KIND_COLLECTABLES", RaceMode.Team2P, [GameplayModifier.Collectables]),
        ("LABEL_RACE_KIND_TIME_TRIAL", RaceMode.TimeTrial1P, []),
    ];

    private static int s_selected;

    private readonly LocalisedUIString m_label = null!;

    public static RaceMode Mode => s_kinds[s_selected].Mode;

    public static GameplayModifier[] Modifiers => s_kinds[s_selected].Modifiers;

    public void Action_Next() => Select(s_selected + 1);

    public void Action_Previous() => Select(s_selected - 1);

    protected override void OnEnable() => Select(s_selected);

    private void Select(int index)
    {
        s_selected = (index + s_kinds.Length) % s_kinds.Length;
        m_label.Identifier = StringTable.GetStringID(s_kinds[s_selected].Label);
    }
}
