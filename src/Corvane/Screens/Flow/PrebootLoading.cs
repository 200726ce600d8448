using System.Collections;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Shows the game's face as long as there is no page that could, then behind the loading page until the first other one, or a race, has come, and behind what is told of an error.</summary>
public sealed class PrebootLoading : Component
{
    /// <summary>Seconds.</summary>
    private const float LongestWait = 1;
    private const float FadeDuration = 0.24f;

    private readonly Canvas m_canvas = null!;
    private readonly CanvasGroup m_picture = null!;
    private readonly SortingLayer m_layerBehindPages;
    private SortingLayer m_layerOverPages;
    private Routine? m_giveWay;

    protected override void Start()
    {
        m_layerOverPages = m_canvas.SortingLayer;
        AppFlow.Instance!.OnPhaseChanged += OnPhaseChanged;
    }

    protected override void OnDestroy()
    {
        if (AppFlow.Instance is { } flow)
        {
            flow.OnPhaseChanged -= OnPhaseChanged;
        }
    }

    /// <summary>Such a page leads back to the loading page.</summary>
    private static bool IsStartPage(int page) => page is (int)MenuPageIdentifier.app_loading or (int)MenuPageIdentifier.consent;

    private void OnPhaseChanged(AppFlow.AppFlowPhase phase)
    {
        if (phase is AppFlow.AppFlowPhase.AppUnloading or AppFlow.AppFlowPhase.AppErrored)
        {
            StopRoutine(m_giveWay);
            m_canvas.SortingLayer = phase == AppFlow.AppFlowPhase.AppErrored ? m_layerBehindPages : m_layerOverPages;
            m_picture.Alpha = 1;
            SceneObject.SetActive(true);
        }
        else if (phase == AppFlow.AppFlowPhase.AppLoading)
        {
            StopRoutine(m_giveWay);
            m_giveWay = StartRoutine(GiveWay());
        }
    }

    /// <summary>The loading page takes some frames to open, in which the window would be black. Whatever happens to it, nothing stays covered.</summary>
    private IEnumerator GiveWay()
    {
        for (float time = 0; AppFlow.Instance!.OpensPages && time < LongestWait && MenuSystem.Instance.CurrentPage.OrNull()?.SceneObject.ActiveInHierarchy != true; time += Time.UnscaledDelta)
        {
            yield return null;
        }
        m_canvas.SortingLayer = m_layerBehindPages;
        while (AppFlow.Instance!.OpensPages && !GameFlow.Instance!.RaceFlowInProgress && (IsStartPage(MenuSystem.Instance.CurrentPageID) || MenuSystem.Instance.CurrentPage is not { CurrentState: GuiPage.State.Opening or GuiPage.State.Showing }))
        {
            yield return null;
        }
        for (; AppFlow.Instance!.OpensPages && m_picture.Alpha > 0; m_picture.Alpha -= Time.UnscaledDelta / FadeDuration)
        {
            yield return null;
        }
        SceneObject.SetActive(false);
    }
}
