using System.Globalization;
using System.Text;

namespace Quillon;

/// <summary>Writes the speed over the progress to a file, for a look at it in a table.</summary>
public sealed class SpeedGraphExaminer : Component
{
    private const float Step = 0.5f;

    private readonly SpeedDescriptor? m_speedDescriptor = null;

    public void LogOutGraph()
    {
        if (m_speedDescriptor == null)
        {
            return;
        }
        var graph = new StringBuilder("Time,Speed\n");
        for (float time = 0; time <= m_speedDescriptor.GetMaxProgress(); time += Step)
        {
            graph.Append(CultureInfo.InvariantCulture, $"{time},{m_speedDescriptor.GetSpeedAtProgress(time)}\n");
        }
        File.WriteAllText(Engine.Paths.Writable + "/SpeedGraphLog.csv", graph.ToString());
    }
}
