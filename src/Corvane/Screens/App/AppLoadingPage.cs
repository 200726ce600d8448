using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Shows how far the start has come: each finished step has its share of the bar, and within a step the bar creeps on for a while.</summary>
public sealed class AppLoadingPage : GuiPageContent
{
    private const float LoadingStepTimeSeconds = 3;

    private static int s_stepCount = 1;
    private static int s_currentStep;

    private readonly RectTransform m_fill = null!;
    private readonly string[] m_advices = [];
    private float m_stepTime;
    private int m_shownStep;

    public Bindable<string> Advice { get; } = new();

    public Bindable<string> Version { get; } = new();

    public static bool IsOpen => MenuSystem.Instance.CurrentPageID == (int)MenuPageIdentifier.app_loading;

    /// <summary>Opens the page for a start of so many steps.</summary>
    public static void OpenAppLoadingPage(int stepCount)
    {
        (s_stepCount, s_currentStep) = (Math.Max(stepCount, 1), 0);
        GuiInitializer.OpenAppLoadingPage();
    }

    /// <summary>Takes note that a step is done.</summary>
    public static void NextLoadingStep() => s_currentStep = Math.Min(s_currentStep + 1, s_stepCount);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        (m_stepTime, m_shownStep) = (0, s_currentStep);
        Advice.Value = StringTable.GetString(m_advices[Rng.Shared.Range(0, m_advices.Length)]);
        Version.Value = MasterManifest.VersionNumber;
        Fill();
    }

    /// <summary>There is no way back from here.</summary>
    public override void OnBack() { }

    protected override void Update()
    {
        m_stepTime = s_currentStep == m_shownStep ? Math.Min(m_stepTime + Time.UnscaledDelta, LoadingStepTimeSeconds) : 0;
        m_shownStep = s_currentStep;
        Fill();
    }

    private void Fill() => m_fill.AnchorMax = new Vector2(Math.Min(1, (m_shownStep + (m_stepTime / LoadingStepTimeSeconds)) / s_stepCount), 1);
}
