using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A row of choices that keys select as a whole: sideways they change the choice, and beyond its ends they lead on.</summary>
public sealed class ChoiceRow : QXSelectable
{
    /// <summary>From the first to the last; the one that holds cannot be pressed.</summary>
    private readonly QXButton[] m_choices = [];

    public override void OnMove(AxisEventData eventData)
    {
        if (FindNext(eventData.MoveDirection) is not { } next)
        {
            base.OnMove(eventData);
            return;
        }
        QXCurveAnimatedGraphic.CancelGlobalInputCooldown();                 // a held key goes on as quickly as it repeats
        next.Press();
    }

    private QXButton? FindNext(MoveDirection direction)
    {
        if (direction is not (MoveDirection.Left or MoveDirection.Right))
        {
            return null;
        }
        int step = direction == MoveDirection.Right != ((RectTransform)Transform).IsMirrored ? 1 : -1;
        QXButton[] offered = Array.FindAll(m_choices, choice => choice.IsActiveAndEnabled);
        return offered.ElementAtOrDefault(Array.FindIndex(offered, choice => !choice.Interactable) + step);
    }
}
