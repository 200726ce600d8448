using Corvane.App;
using Corvane.Data.Rewards;
using Corvane.Screens.Events;

namespace Corvane.Tests;

/// <summary>Bars that lead over several steps.</summary>
public sealed class ProgressBarTests : IDisposable
{
    private readonly GameHost m_host = new();

    public ProgressBarTests() => Game.Load(menus: false);

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData(5, 30, 0f, "30/50 0.2", "1")]
    [InlineData(5, 30, 1f, "30/50 0.2", "0 1")]
    [InlineData(10, 12, 1f, "12/25 0.1333", "")]
    [InlineData(40, 90, 1f, "50/50 1", "2")]
    public void A_count_passes_each_step_and_tells_those_that_it_reaches(int before, int now, float seconds, string expected, string reached)
    {
        ViewProgressBar bar = new SceneObject("bar").AddComponent<ViewProgressBar>();
        var told = new List<int>();
        bar.OnThresholdComplete += told.Add;
        bar.Setup(new ViewProgressBarParameters([10, 25, 50], before, now));

        bar.StartCounting(seconds);
        for (int i = 0; i < 300; i++)
        {
            m_host.RunFrame(0.02);
        }

        Assert.Equal((expected, reached), ($"{bar.ProgressText.Value.Replace(" ", "")} {Math.Round(bar.NormalisedProgress.Value, 4)}", string.Join(' ', told)));
    }

    [Theory]
    [InlineData(150, "0.3333 25.00%")]
    [InlineData(300, "0.6667 0.00%")]
    [InlineData(700, "1 133.33%")]
    public void The_way_through_an_event_is_as_long_as_its_steps(int score, string expected)
    {
        ViewProgressEventBar bar = new SceneObject("bar").AddComponent<ViewProgressEventBar>();
        RewardScheduleDefinition[] steps = [.. new[] { 600, 100, 300 }.Select(requirement => new RewardScheduleDefinition(new ClientDataApi.RewardScheduleDefinition { Requirement = requirement }))];

        bar.Setup(new ViewProgressEventBarParameters(score, steps, 0));

        Assert.Equal(expected, FormattableString.Invariant($"{Math.Round(bar.FullyCompleteNormalisedPercent.Value, 4)} {bar.CurrentProgressString.Value}"));
    }
}
