using Corvane.Race.Simulation;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Shows how far all racers have come on one upright bar, with the finish line at its top.</summary>
public sealed class VerticalProgressBarManager : RacersView
{
    private readonly VerticalProgressBar[] m_progressBars = [];
    private readonly VerticalProgressBar m_playerProgressBar = null!;
    private readonly RectTransform m_contentBounds = null!;
    private readonly ProgressBarRectMaskFill m_progressBar = null!;

    protected override void SetUp(RaceCharactersManager racers)
    {
        m_playerProgressBar.SetTargetCharacter(racers.Player.OrNull());
        using IEnumerator<Character> others = racers.Characters.Where(racer => !racer.IsLocalPlayer).GetEnumerator();
        foreach (VerticalProgressBar bar in m_progressBars)
        {
            bar.SetTargetCharacter(others.MoveNext() ? others.Current : null);
        }
    }

    protected override void LateUpdate()
    {
        foreach (VerticalProgressBar bar in m_progressBars)
        {
            SetPlayerPosition(bar);
        }
        m_progressBar.FillAmount = SetPlayerPosition(m_playerProgressBar);
    }

    /// <summary>Moves a racer's face to the share of the race that it has behind it, and tells it.</summary>
    private float SetPlayerPosition(VerticalProgressBar bar)
    {
        if (bar.TargetCharacter.OrNull() is not { } racer || RaceScene.Road is not { TotalTrackLength: > 0 and float length } road)
        {
            return 0;
        }
        float progress = 1 - Maths.Clamp01(road.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex) / length);
        bar.Transform.LocalPosition = bar.Transform.LocalPosition with { Y = m_contentBounds.Rect.Height * progress };
        return progress;
    }
}
