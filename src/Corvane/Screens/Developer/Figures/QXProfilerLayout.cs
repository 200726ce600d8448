/*
 * Starts and stops a few references together and writes them in one of three forms. A value group
 * has a heading and a line for each reference, while the other two forms put one or two values on
 * a single line. References that are not active are either left out or marked, as the caller
 * chooses.
 */
using System.Globalization;
using System.Text;
using static Corvane.Screens.Developer.QXProfilerLayoutDefinition;

namespace Corvane.Screens.Developer;

/// <summary>Figures that are written together.</summary>
public sealed class QXProfilerLayout(string name, LayoutFormat format, List<QXProfilerDataReference> data)
{
    public string Name => name;

    public IReadOnlyList<QXProfilerDataReference> DataList => data;

    public void Start() => data.ForEach(static reference => reference.Start());

    public void Stop() => data.ForEach(static reference => reference.Stop());

    /// <param name="text">Is written to.</param>
    /// <param name="activeOnly">Leaves out what is not measured at present; otherwise that is marked.</param>
    public void AppendFormattedValueToString(StringBuilder text, bool activeOnly)
    {
        if (format == LayoutFormat.ValueGroup)
        {
            // The heading is written even if no reference passes the filter below.
            text.Append(CultureInfo.CurrentCulture, $"{name}:\n");
            foreach (QXProfilerDataReference reference in data.Where(reference => reference.IsActive || !activeOnly))
            {
                text.Append(CultureInfo.CurrentCulture, $"   {Mark(reference.IsActive)}{reference.DisplayName} ");
                AppendValue(text, reference, appendHidden: activeOnly);
                text.Append('\n');
            }
            return;
        }
        // References beyond the first one or two are not written in these formats, though Start
        // and Stop reach them too.
        QXProfilerDataReference[] shown = [.. data.Take(format switch
        {
            LayoutFormat.SingleValue => 1,
            LayoutFormat.RelatedValues => 2,
            _ => throw new ArgumentException("Unsupported format value.", nameof(format)),
        })];
        // One inactive value of two is enough to mark the whole line or leave it out. With no
        // references at all this is true, and the name is written without a value.
        bool areActive = Array.TrueForAll(shown, static reference => reference.IsActive);
        if (areActive || !activeOnly)
        {
            text.Append(CultureInfo.CurrentCulture, $"{Mark(areActive)}{name}: ");
            for (int i = 0; i < shown.Length; i++)
            {
                text.Append(i > 0 ? " / " : "");
                AppendValue(text, shown[i], appendHidden: activeOnly);
            }
            text.Append('\n');
        }
    }

    private static string Mark(bool isActive) => isActive ? "" : QXProfilerUtils.NotActivePrefix;

    /// <summary>
    /// With appendHidden true a hidden place gets no value, though its name is still written; with
    /// false each place gets its value.
    /// </summary>
    private static void AppendValue(StringBuilder text, QXProfilerDataReference reference, bool appendHidden)
    {
        if (reference.IsVisible || !appendHidden)
        {
            text.Append(reference.ToFormattedString());
        }
    }
}
