using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>The game's own question for a rating, for platforms that have none.</summary>
public sealed class RateUsDialog : GuiPageContent<RatingDialogParameters>
{
    private RatingDialogParameters? m_parameters;

    public Bindable<string> Description { get; } = new();

    /// <summary>The player is asked for the last time.</summary>
    public Bindable<bool> IsLastTime { get; } = new();

    public void Rate_Yes() => Answer(m_parameters?.NavigateToStoreCallback);

    public void Rate_No() => Answer(m_parameters?.NeverReshowCallback);

    public void Rate_Later() => Answer(m_parameters?.RemindCallback);

    protected override void OnShow(RatingDialogParameters parameters)
    {
        m_parameters = parameters;
        IsLastTime.Value = parameters.AppRatingStage == RatingStage.SeenSecondDialog;
        Description.Value = StringTable.GetString(IsLastTime ? "BODY_RATE_LAST" : "BODY_RATE_FIRST", StringTable.GetString(QXDeviceAccount.AppStoreName));
    }

    private void Answer(Action? effect)
    {
        if (effect is not null)
        {
            m_parameters = null;
            effect();
            ParentPage.Close();
        }
    }
}
