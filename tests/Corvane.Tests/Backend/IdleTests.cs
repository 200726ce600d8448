using System.Collections.Concurrent;
using Corvane.Backend.Requests;

namespace Corvane.Tests;

public sealed class IdleTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Ten_minutes_in_the_menus_cost_the_server_its_regular_questions_and_nothing_else()
    {
        // what there is to know at the start, boards last
        m_game.Frames(600);
        Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
        var calls = new ConcurrentQueue<string>();
        m_game.Server.Called += calls.Enqueue;

        for (int second = 0; second < 600; second++)
        {
            m_game.Frames(60);
            Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
        }

        // one board has no end, and is loaded again every five minutes
        ILookup<string, string> questions = calls.ToLookup(path => path);
        Assert.Equal(["/PlayerGetUpdates", "/board"], questions.Select(question => question.Key).Order(StringComparer.Ordinal));
        Assert.InRange(questions["/PlayerGetUpdates"].Count(), 100, 130);
        Assert.InRange(questions["/board"].Count(), 1, 2);
    }
}
