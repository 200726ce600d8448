using Corvane.Race.Net;
using static Corvane.Race.Net.ConnectionBase;

namespace Corvane.Tests.Sessions;

/// <summary>What a connection makes of what its transport reports.</summary>
public sealed class ConnectionTests : IDisposable
{
    private readonly GameHost m_host = new();

    public void Dispose() => m_host.Dispose();

    // the close code, whether the owner is asked and told that reconnecting is worth it, and what follows when it says yes
    [Theory]
    [InlineData(3999, true, true, ConnectionStateType.ReconnectWait)]
    [InlineData(4013, true, true, ConnectionStateType.ReconnectWait)]
    [InlineData(4000, true, false, ConnectionStateType.ReconnectWait)]
    [InlineData(4001, false, false, ConnectionStateType.Finished)]
    public void A_closed_connection_is_offered_to_its_owner(int code, bool asks, bool worthIt, ConnectionStateType then)
    {
        var connection = new TestConnection();
        connection.Open();
        DisconnectionData? asked = null;
        connection.OnConnectionLost += data =>
        {
            asked = data;
            return true;
        };
        connection.Report(code);
        Assert.Equal((asks, worthIt, then), (asked is not null, asked?.CanReconnect == true, connection.State));
    }

    [Fact]
    public void A_connection_that_opens_after_it_was_given_up_stays_closed()
    {
        var connection = new TestConnection();
        bool opened = false;
        connection.OnConnectionConnected += () => opened = true;
        connection.Initialise();
        connection.Connect(isReconnecting: false);
        connection.Destroy(abnormal: false);
        connection.ReportOpen();
        Assert.Equal((false, ConnectionStateType.Finished), (opened, connection.State));
    }

    [Theory]
    [InlineData(400, ConnectionStatus.Poor)]
    [InlineData(298, ConnectionStatus.Good)]
    public void The_quality_follows_the_last_answer(int roundTrip, ConnectionStatus expected)
    {
        var connection = new TestConnection();
        connection.Open();
        connection.Answer(new byte[8]);
        connection.Answer([.. BitConverter.GetBytes(RealTimer.UTCTimeMilliseconds - roundTrip), 0]);
        Assert.Equal(expected, connection.Status);
    }

    [Fact]
    public void A_server_that_is_silent_is_unstable_until_it_answers()
    {
        var connection = new TestConnection { Patience = 0 };
        connection.Open();
        connection.UpdateConnection();
        Assert.Equal(ConnectionStatus.Good, connection.Status);
        connection.SendPing(appPause: false);
        long asked = RealTimer.UTCTimeMilliseconds;
        SpinWait.SpinUntil(() => RealTimer.UTCTimeMilliseconds > asked);
        connection.UpdateConnection();
        Assert.Equal(ConnectionStatus.Unstable, connection.Status);
        connection.Answer([.. BitConverter.GetBytes(RealTimer.UTCTimeMilliseconds), 0]);
        Assert.Equal(ConnectionStatus.Good, connection.Status);
    }

    /// <summary>One late answer is no reason to leave: a long frame may have kept it in the queue.</summary>
    [Fact]
    public void A_server_that_answers_no_ping_is_left()
    {
        var connection = new TestConnection { LongestSilence = 0 };
        connection.Open();
        connection.SendPing(appPause: false);
        long asked = RealTimer.UTCTimeMilliseconds;
        SpinWait.SpinUntil(() => RealTimer.UTCTimeMilliseconds > asked);
        connection.UpdateConnection();
        Assert.Equal(ConnectionStateType.Connected, connection.State);
        connection.UpdateConnection();
        Assert.Equal((ConnectionStateType.Finished, ConnectionStatus.LostPermenantly), (connection.State, connection.Status));
    }

    [Fact]
    public void A_ping_waits_for_the_one_before_it()
    {
        var connection = new TestConnection();
        connection.Open();
        connection.SendPing(appPause: false);
        connection.SendPing(appPause: false);
        Assert.Single(connection.Pings);
        connection.Answer(connection.Pings[0]);
        Assert.Equal([0, 0], connection.Pings.Select(ping => ping[8]));
        connection.SendPing(appPause: true);
        Assert.Equal(1, connection.Pings[2][8]);
    }

    [Theory]
    [InlineData(new double[] { 10, 11, 40 }, 10.5)]
    [InlineData(new double[] { 5, 7, 9, 30 }, 7)]
    [InlineData(new double[] { 99, 99, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1 }, 1)]
    public void Latency_leaves_out_what_lies_far_off(double[] samples, double expected)
    {
        var latency = new LatencyCalculator();
        Array.ForEach(samples, latency.Add);
        Assert.Equal(expected, latency.Value, 6);
    }
}
