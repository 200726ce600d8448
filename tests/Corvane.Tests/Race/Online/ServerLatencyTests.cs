using ClientDataApi;
using Corvane.Race.Net;
using Territory = Corvane.Data.Racing.RaceServerTerritoryDefinition;

namespace Corvane.Tests;

/// <summary>Pings to three made-up territories.</summary>
public sealed class ServerLatencyTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Queue<int> m_answers = new();
    private readonly ServerLatency m_latency;
    private string? m_address = "10.0.0.1";

    public ServerLatencyTests()
    {
        Territory.PopulateDictionary([new RaceServerTerritoryDefinition { PingUrl = "a" }], record => new Territory(record), territory => territory.TerritoryIndex);
        m_latency = new SceneObject("latency").AddComponent<ServerLatency>();
        m_latency.Resolver = _ => Task.FromResult<string?>(m_address);
        m_latency.Echo = _ => m_answers.TryDequeue(out int answer) ? Task.FromResult(answer) : new TaskCompletionSource<int>().Task;
    }

    public void Dispose()
    {
        Territory.PopulateDictionary<RaceServerTerritoryDefinition>(null, record => new Territory(record), territory => territory.TerritoryIndex);
        m_host.Dispose();
    }

    [Theory]
    [InlineData(70, 80, 60)]
    [InlineData(85, 80, 60, 100)]
    [InlineData(60, 81, 40)]
    [InlineData(14000, -1)]
    [InlineData(50, -1, 50)]
    [InlineData(12000, 0)]
    [InlineData(70, 70, -1)]
    public void Answers_are_evened_out(int expected, params int[] answers)
    {
        Array.ForEach(answers, m_answers.Enqueue);
        Run(1);
        Assert.Equal([expected], m_latency.Pings);
        Run(31);
        Assert.Equal([13000], m_latency.Pings);
    }

    [Fact]
    public void An_address_is_sought_until_it_is_found()
    {
        m_address = null;
        Run(10);
        Assert.Equal([11000], m_latency.Pings);
        (m_address, int answer) = ("10.0.0.1", 40);
        m_answers.Enqueue(answer);
        Run(25);
        Assert.Equal([answer], m_latency.Pings);
    }

    private void Run(double seconds)
    {
        for (double time = 0; time < seconds; time += 0.1)
        {
            m_host.RunFrame(0.1);
        }
    }
}
