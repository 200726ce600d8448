using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Flow;

/// <summary>Shows the game's face as long as there is no page that could.</summary>
public sealed class PrebootLoading : Component
{
    /// <summary>Seconds.</summary>
    private const float LongestWait = 1;

    protected override void Start() => AppFlow.Instance!.OnPhaseChanged += OnPhaseChanged;

    protected override void OnDestroy()
    {
        if (AppFlow.Instance is { } flow)
        {
            flow.OnPhaseChanged -= OnPhaseChanged;
        }
    }

    private void OnPhaseChanged(AppFlow.AppFlowPhase phase)
    {
        if (phase == AppFlow.AppFlowPhase.AppUnloading)
        {
            SceneObject.SetActive(true);
        }
        else if (phase == AppFlow.AppFlowPhase.AppLoading)
        {
            StartRoutine(GiveWay());
        }
    }

    /// <summary>The loading page takes some frames to open, in which the window would be black. Whatever happens to it, nothing stays covered.</summary>
    private IEnumerator GiveWay()
    {
        for (float time = 0; AppFlow.Instance!.OpensPages && time < LongestWait && MenuSystem.Instance.CurrentPage.OrNull()?.SceneObject.ActiveInHierarchy != true; time += Time.UnscaledDelta)
        {
            yield return null;
        }
        SceneObject.SetActive(false);
    }
}
