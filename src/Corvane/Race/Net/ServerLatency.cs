using System.Collections;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using ClientDataApi;
using Corvane.Data;
using Corvane.Race.Simulation;
using Territory = Corvane.Data.Racing.RaceServerTerritoryDefinition;

namespace Corvane.Race.Net;

/// <summary>
/// Measures how long the way to the race servers of each territory is, so that opponents are sought where it is short. Rests during races.
/// </summary>
public sealed class ServerLatency : ComponentSingleton<ServerLatency>
{
    /// <summary>Every true measurement is below this; what stands for a failure is above it.</summary>
    public const int MaxPing = 10000;

    /// <summary>Added to <see cref="MaxPing"/>, so that what was measured also tells which failure it was.</summary>
    public const int ErrorDnsFailed = 1000;
    public const int ErrorPingReturnedZero = 2000;
    public const int ErrorPingTimeOut = 3000;
    public const int ErrorPingReturnedMinusOne = 4000;

    private const float TimeOutSecs = 30;
    private const float IntervalBetweenChecks = 30;

    /// <summary>The first measurements follow one another at once: the first search for rivals shall know the ways already.</summary>
    private const int EarlyIterations = 4;

    private static readonly WaitForSeconds s_interval = new(IntervalBetweenChecks);

    private GameDefinitions? m_definitions;

    /// <summary>Milliseconds there and back for each territory, in the order of their definitions.</summary>
    public int[] Pings { get; private set; } = [];

    /// <summary>Finds the address of a host; null when there is none.</summary>
    public Func<string, Task<string?>> Resolver { get; set; } = ResolveIP;

    /// <summary>Asks an address for an echo and gives the milliseconds until it came, or -1.</summary>
    public Func<string, Task<int>> Echo { get; set; } = Ping;

    protected override void Start() => MeasureAll();

    protected override void Update()
    {
        if (m_definitions != DataManager.GameDefinitions)
        {
            MeasureAll();
        }
    }

    /// <summary>Begins anew with the territories that the latest login has named.</summary>
    private void MeasureAll()
    {
        StopAllRoutines();
        m_definitions = DataManager.GameDefinitions;
        IReadOnlyList<Territory> territories = Territory.GetAll();
        Pings = new int[territories.Count];
        for (int i = 0; i < Pings.Length; i++)
        {
            Pings[i] = MaxPing;
            StartRoutine(Measure(i, territories[i].PingUrl));
        }
    }

    private static async Task<string?> ResolveIP(string host)
    {
        try
        {
            return (await Dns.GetHostAddressesAsync(host).ConfigureAwait(false)).FirstOrDefault()?.ToString();
        }
        catch (Exception failure) when (failure is SocketException or ArgumentException)
        {
            return null;
        }
    }

    private static async Task<int> Ping(string address)
    {
        try
        {
            using var ping = new Ping();
            PingReply reply = await ping.SendPingAsync(address, (int)(TimeOutSecs * 1000)).ConfigureAwait(false);
            return reply.Status == IPStatus.Success ? (int)reply.RoundtripTime : -1;
        }
        catch (Exception failure) when (failure is PingException or PlatformNotSupportedException)
        {
            return -1;
        }
    }

    /// <summary>The first measurements come one after the other, the later ones now and then.</summary>
    private IEnumerator Measure(int index, string host)
    {
        for (int frame = 0; frame < index; frame++)
        {
            yield return null;
        }
        string? address = null;
        for (int count = 0; ;)
        {
            if (address is null)
            {
                Task<string?> search = Resolver(host);
                while (!search.IsCompleted)
                {
                    yield return null;
                }
                address = search.Result;
                Pings[index] = address is null ? MaxPing + ErrorDnsFailed : Pings[index];
            }
            if (address is not null && !RaceScene.IsOn)
            {
                Task<int> echo = Echo(address);
                double latest = Time.UnscaledNow + TimeOutSecs;
                while (!echo.IsCompleted && Time.UnscaledNow <= latest)
                {
                    yield return null;
                }
                Pings[index] = Time.UnscaledNow > latest ? MaxPing + ErrorPingTimeOut : Combine(Pings[index], echo.Result);
                if (++count < EarlyIterations)
                {
                    continue;
                }
            }
            yield return s_interval;
        }
    }

    /// <summary>Evens out what was measured with what is new. A failure only counts where nothing was measured yet.</summary>
    private static int Combine(int known, int time)
    {
        bool isMeasured = known < MaxPing;
        return time > 0 ? (isMeasured ? (known / 2) + (time / 2) : time)
            : isMeasured ? known
            : MaxPing + (time == -1 ? ErrorPingReturnedMinusOne : ErrorPingReturnedZero);
    }
}
