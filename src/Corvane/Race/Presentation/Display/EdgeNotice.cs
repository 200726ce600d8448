using Corvane.Localisation;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Tells beginners what slows them, once in a race, when they scrape along the road's edge for longer than by mishap.</summary>
public sealed class EdgeNotice : Component
{
    private const float Mishap = 0.8f;

    private float m_scraping;

    protected override void Update()
    {
        if (RaceScene.Player is not { IsInitialised: true } player || RaceScene.Session is not { IsRunning: true, RaceType: not RaceType.FTUE } || TiersManager.CurrentTier != Tiers.Tier0)
        {
            return;
        }
        m_scraping = player.Params.IsGrinding ? m_scraping + Time.Delta : 0;
        if (m_scraping > Mishap)
        {
            InfoBar.Instance!.ShowMissionInfoBar(StringTable.GetString("TUTORIAL_EDGE"));
            Enabled = false;
        }
    }
}
