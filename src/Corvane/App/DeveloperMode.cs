using Corvane.Screens.Developer;

namespace Corvane.App;

/// <summary>What developers have besides the game: keys with Ctrl, figures over the picture, and a list of the other games that run like this. In any other game there is nothing of it.</summary>
public static class DeveloperMode
{
    /// <summary>Begins it for a game that has begun.</summary>
    public static void Open(GameWindow window)
    {
        DeveloperTools.AreOpen = true;
        (Log.Enabled, Log.Filter) = (true, EngineLogType.Log); // builds for players leave warnings out
        ProcessManager.GetSystem<QXLogHandler>()!.KeepsAllTypes = true;
        CardClock card = window.CardClock = new CardClock(window.Window.Gl);
        var world = Time("World", () => window.DrawTimes.World);
        var display = Time("Interface", () => window.DrawTimes.Interface);
        Gauges.Add(Time(QXProfilerMarkerConverter.GetName(QXProfilerMarker.GfxPresentFrame)!, () => window.DrawTimes.Wait));
        Gauges.Add(Time(QXProfilerDataManager.CardTime, () => card.Last));
        Gauges.Add(new Gauge(QXProfilerMarkerConverter.GetName(QXProfilerMarker.TrianglesCount)!, GaugeUnit.Count, () => window.DrawnTriangles));
        Scenes.Load("s_developer", LoadMode.Additive);
        foreach (Gauge drawing in (ReadOnlySpan<Gauge>)[world, display])
        {
            ProcessManager.GetSystem<QXProfilerDataManager>()!.StartTrackingProfilerMarker(
                drawing, QXProfilerCategory.Render, "Drawing", drawing.Name, QXProfilerDataManager.FramerateSampleCount, isNewGroupActiveByDefault: true, SampleType.Average);
        }
    }

    private static Gauge Time(string name, Func<TimeSpan> read) => new(name, GaugeUnit.Nanoseconds, () => read().Ticks * TimeSpan.NanosecondsPerTick);
}
