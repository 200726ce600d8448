using System.Collections.Concurrent;
using Corvane.Backend.Requests;
using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class IdleTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Ten_minutes_in_the_menus_cost_the_server_its_regular_questions_and_nothing_else()
    {
        ILookup<string, string> questions = Idle(seconds: 600);

        // one board has no end, and is loaded again every five minutes
        Assert.Equal(["/PlayerGetUpdates", "/board"], questions.Select(question => question.Key).Order(StringComparer.Ordinal));
        Assert.InRange(questions["/PlayerGetUpdates"].Count(), 100, 130);
        Assert.InRange(questions["/board"].Count(), 1, 2);
    }

    [Fact]
    public void The_server_tells_how_often_it_is_asked()
    {
        var settings = new ClientDataApi.ClientSettingsGroupList
        {
            Groups = [new() { Type = ClientSettingsGroupTypes.ConnectionSettings, Settings = [new() { Type = ClientSettingsTypes.PollDelayStandard, Value = "30" }] }],
        };
        DataManager.InitialiseClientSettingsGroups(settings.encode());
        Assert.InRange(Idle(seconds: 120)["/PlayerGetUpdates"].Count(), 3, 4);
    }

    /// <summary>Nobody touches the game for so long; what it asks in that time.</summary>
    private ILookup<string, string> Idle(int seconds)
    {
        // what there is to know at the start, boards last
        m_game.Frames(600);
        Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
        var calls = new ConcurrentQueue<string>();
        m_game.Server.Called += calls.Enqueue;
        for (int second = 0; second < seconds; second++)
        {
            m_game.Frames(60);
            Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
        }
        return calls.ToLookup(path => path);
    }
}
