
namespace Corvane.Screens.Flow;

/// <summary>Shows the game's face as long as there is no page that could.</summary>
public sealed class PrebootLoading : Component
{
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
        if (phase is AppFlow.AppFlowPhase.AppLoading or AppFlow.AppFlowPhase.AppUnloading)
        {
            SceneObject.SetActive(phase == AppFlow.AppFlowPhase.AppUnloading);
        }
    }
}
