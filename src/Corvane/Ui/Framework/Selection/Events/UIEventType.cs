namespace Corvane.Ui.Framework;

/// <summary>Moments of a control.</summary>
public enum UIEventType
{
    OnInteractable,
    OnUninteractable,
    OnNavigateToward,
    OnNavigateAway,
    OnDeselect,

    /// <summary>It begins to look held.</summary>
    OnPress,
    OnRelease,

    /// <summary>It refuses a press, and shakes.</summary>
    OnDisabled,
    OnClick,
    OnDisabledClick,

    /// <summary>For messages alone: what was clicked needs a connection.</summary>
    OnOfflineClick,
    OnButtonDown,
    OnButtonUp,

    /// <summary>It goes while the selection or the pointer is on it.</summary>
    OnDisabledSelected,

    /// <summary>The pointer slides off it while it holds it.</summary>
    OnButtonExit,
}
