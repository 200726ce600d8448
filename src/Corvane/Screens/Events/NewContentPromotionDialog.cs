using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>Announces what is new in the game. Others may wait until the player has read it.</summary>
public sealed class NewContentPromotionDialog : GuiPageContent
{
    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        QXEventDispatch.GenerateEvent(EventNames.OnDismissNewContentAnnouncement);
        base.OnHide(parameters, reason);
    }
}
