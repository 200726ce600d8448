using Corvane.Input;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lets a new player choose how to steer before the first race.</summary>
public sealed class FirstBootDialog : GuiPageContent
{
    private Action? m_onCompleted;

    public Bindable<bool> IsBigWheel { get; } = new();

    public Bindable<bool> IsMiniWheel { get; } = new();

    public Bindable<bool> IsThumbstick { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_onCompleted = (parameters as FirstBootDialogParameters)?.OnFirstBootDialogCompleted;
        Mark();
    }

    /// <summary>There is nothing to go back to yet.</summary>
    public override void OnBack() { }

    public void Action_ChooseBigWheel() => Choose(SteeringScheme.BigWheel);

    public void Action_ChooseMiniWheel() => Choose(SteeringScheme.MiniWheel);

    public void Action_ChooseThumbstick() => Choose(SteeringScheme.Thumbstick);

    /// <summary>The way on is always open, whether or not the server takes note.</summary>
    public void Action_CompleteDialog()
    {
        Action? goOn = m_onCompleted;
        m_onCompleted = null;
        if (goOn is not null && !FTUEManager.Instance!.TrySetCompletePhase(FTUEPhase.FirstBoot, forceSkip: true, goOn))
        {
            goOn();
        }
    }

    private void Choose(SteeringScheme scheme)
    {
        SettingsManager.Instance!.SetSteeringScheme(scheme);
        Mark();
    }

    private void Mark()
    {
        SteeringScheme chosen = SettingsManager.Instance!.SteeringScheme;
        (IsBigWheel.Value, IsMiniWheel.Value, IsThumbstick.Value) = (chosen == SteeringScheme.BigWheel, chosen == SteeringScheme.MiniWheel, chosen == SteeringScheme.Thumbstick);
    }
}
