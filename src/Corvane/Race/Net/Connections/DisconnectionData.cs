using System.Globalization;

namespace Corvane.Race.Net;

public abstract partial class ConnectionBase
{
    /// <summary>What is known about a lost connection.</summary>
    public sealed class DisconnectionData
    {
        public int Code { get; init; }

        public string? Reason { get; init; } = "";

        public ConnectionStatus ConnectionStatus { get; init; }

        public long LastPing { get; init; }

        public long LastPong { get; init; }

        public long LastPingDuration { get; init; }

        public long NextScheduledPing { get; init; }

        public bool CanReconnect { get; init; }

        /// <summary>The session's state at the loss.</summary>
        public int RaceState { get; set; }

        /// <summary>One line for a crash report.</summary>
        public string ToCrashReportString(string? title = null)
        {
            long now = RealTimer.UTCTimeMilliseconds;
            return string.Create(CultureInfo.InvariantCulture,
                $"{title} - code:[{Code}] reason:[{Reason ?? "null"}] lastPing:[{now - LastPing}] lastpong:[{now - LastPong}] lastpingduration:[{LastPingDuration}]");
        }
    }
}
