using System.Collections;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Celebrates that the season's box is certain, or lets it grow into the better one of a new league, and tells what that holds more.</summary>
public sealed class SeasonRewardDropOverlay : GuiPageContent<SeasonRewardDropOverlayParameters>
{
    private const float SecondsBeforeGrowth = 0.9f;
    private const float SecondsToGrow = 0.35f;
    private const float SmallerBox = 0.68f;

    private readonly ViewSeasonChest m_seasonChestVisuals = null!;
    private readonly Transform m_box = null!;
    private readonly ViewChestContentDelta m_chestContentDelta = null!;
    private readonly PlayerPace m_pace = new();

    public Bindable<string> Title { get; } = new("");

    /// <summary>When the box opens, and whether it can still grow.</summary>
    public Bindable<string> Outlook { get; } = new("");

    public Bindable<bool> IsUpgrade { get; } = new();

    /// <summary>The box is the one that the player has now.</summary>
    public Bindable<bool> HasGrown { get; } = new();

    /// <summary>Whoever does not wait for the better box sees it at once.</summary>
    public override void OnBack()
    {
        if (HasGrown)
        {
            SeasonMoments.Close(ParentPage);
        }
        else
        {
            m_pace.Press();
        }
    }

    protected override void OnShow(SeasonRewardDropOverlayParameters parameters)
    {
        CoverMenus();
        AtHide(SeasonMoments.DuckMusic());
        IsUpgrade.Value = parameters.IsUpgrade;
        Title.Value = StringTable.GetString(parameters.IsUpgrade ? "LABEL_SEASON_BOX_BETTER" : "LABEL_SEASON_BOX_SAFE");
        Outlook.Value = ViewSeason.AddBetterBox(StringTable.GetString("LABEL_SEASON_BOX_AT_END"));
        m_seasonChestVisuals.Refresh(new ViewSeasonChestParameters(
            ChestDefinitions.GetChestTypeDefinition(parameters.CurrentChestType), ChestDefinitions.GetChestTypeDefinition(parameters.UpgradedChestType)));
        m_chestContentDelta.SetUp(parameters.CurrentChestType, parameters.UpgradedChestType);
        HasGrown.Value = !parameters.IsUpgrade;
        m_box.LocalScale = new Vector3(HasGrown ? 1 : SmallerBox);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.SeasonRewardBacking);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.SeasonRewardLand);
        if (!HasGrown)
        {
            StartRoutine(Grow());
        }
    }

    private IEnumerator Grow()
    {
        yield return m_pace.Move(SecondsBeforeGrowth, static _ => { });
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.SeasonRewardUpgrade);
        m_seasonChestVisuals.ShowUpgrade();
        HasGrown.Value = true;
        yield return CurveSteps.Glide(SecondsToGrow, share => m_box.LocalScale = new Vector3(float.Lerp(SmallerBox, 1, EaseUtilities.OutBack(share))));
    }
}
