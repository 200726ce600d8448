using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How far a driver is on its way to the next rank.</summary>
public class ViewCharacterRank : ViewBase<ViewCharacterRankParameters>
{
    private static readonly Colour s_progress = Colour.Parse("#16C2CF");
    private static readonly Colour s_ready = Colour.Parse("#2BBB68");

    public Bindable<string> CurrentLevel { get; } = new("");

    /// <summary>Experience held and needed, or what it allows.</summary>
    public Bindable<string> CurrentXP { get; } = new("");

    public Bindable<float> NormalisedProgress { get; } = new();

    public Bindable<Colour> ProgressColour { get; } = new();

    /// <summary>The experience suffices for the next rank.</summary>
    public Bindable<bool> CanRankUp { get; } = new();

    public Bindable<string> RankUpLabel { get; } = new("");

    protected override void OnSetup(ViewCharacterRankParameters parameters) => Show(parameters.CharacterRank);

    protected void Show(CharacterRank rank)
    {
        CharacterRankDefinition? next = CharactersManager.GetCharacterState(((ViewCharacterRankParameters)ViewParameters!).CharacterID).GetCharacterRankDefinition(rank.Level + 1);
        CanRankUp.Value = rank.XP >= next?.RankXPRequired;
        CurrentLevel.Value = StringTable.GetString(Strings.LABEL_RANK, rank.Number);
        RankUpLabel.Value = next is null ? StringTable.GetString(Strings.LABEL_MAX) : StringTable.GetString("BUTTON_TAKE_RANK", next.Number);
        CurrentXP.Value = next is null ? StringTable.GetString(Strings.LABEL_MAX)
            : CanRankUp ? StringTable.GetString("LABEL_RANK_READY", next.Number) : $"{rank.XP} / {next.RankXPRequired}";
        NormalisedProgress.Value = next is { RankXPRequired: > 0 and var required } ? Maths.Clamp01(rank.XP / (float)required) : 1;
        ProgressColour.Value = next is null || CanRankUp ? s_ready : s_progress;
    }
}
