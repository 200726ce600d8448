/*
 * A routine writes the server's time once per interval in real seconds, from enabling until
 * disabling.
 */
using System.Collections;
using System.Globalization;
using Corvane.Backend;

namespace Corvane.Ui.Kit;

/// <summary>Tells what time the server has.</summary>
public sealed class QXTimeText : Component
{
    private readonly float m_updateInterval = 1;

    protected override void OnEnable() => StartRoutine(Tell());

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator Tell()
    {
        var wait = new WaitForRealSeconds(m_updateInterval);
        // The text is looked up in each round; if there is none, the routine ends until the next
        // enabling.
        while (GetComponent<Text>() is { } text)
        {
            text.Content = string.Create(CultureInfo.InvariantCulture, $"ServerTime: {ServerTime.CurrentTime:MM/dd/yy H:mm:ss}");
            yield return wait;
        }
    }
}
