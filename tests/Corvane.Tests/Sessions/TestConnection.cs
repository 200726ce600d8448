using Corvane.Race.Net;
using Protocol;
using RaceServerAPI;

namespace Corvane.Tests.Sessions;

/// <summary>A connection whose other end is the test.</summary>
internal sealed class TestConnection : ConnectionBase
{
    public List<byte[]> Pings { get; } = [];

    /// <summary>What was said of racers that are home.</summary>
    public List<Finished> Finishes { get; } = [];

    /// <summary>The room that the game has opened.</summary>
    public LobbyCreate? Room { get; private set; }

    /// <summary>How often the server was asked what time it is in the race.</summary>
    public int ClockQuestions { get; private set; }

    /// <summary>How often the game has tried to connect.</summary>
    public int Attempts { get; private set; }

    public override bool RequiresRaceRewardFlow => true;

    /// <summary>Milliseconds without an answer after which the connection is unstable.</summary>
    public long Patience
    {
        set => Settings.PingUnstableTime = value;
    }

    /// <summary>Milliseconds after which the server is left.</summary>
    public long LongestSilence
    {
        set => Settings.PingDisconnectTime = value;
    }

    public void Open()
    {
        Initialise();
        Connect(isReconnecting: false);
        HandleConnected();
    }

    public void ReportOpen() => HandleConnected();

    public void Report(int closeCode) => HandleDisconnected(closeCode, "");

    /// <summary>An attempt to connect has failed.</summary>
    public void Refuse() => HandleError(-1, "");

    public void Answer(byte[] pong) => HandlePong(pong);

    public void Say(byte[] message) => HandleMessage(message);

    protected override void DoInitialise() { }

    protected override void DoConnect() => Attempts++;

    protected override void DoSendPing(byte[] payload) => Pings.Add(payload);

    protected override void DoClose(int code, string reason) { }

    protected override void DoSendMessage(EncodableMessage message, Action? callback)
    {
        ClockQuestions += message is ClientClock ? 1 : 0;
        Room = message is LobbyCreate room ? LobbyCreate.decode(room.encode()) : Room;
        if (message is Finished finished)
        {
            Finishes.Add(Finished.decode(finished.encode()));       // the sender uses it again
        }
    }

    protected override void DoForceDisconnect() { }
}
