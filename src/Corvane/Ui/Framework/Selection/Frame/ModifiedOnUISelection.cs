using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Framework;

/// <summary>Changes one thing about a layer of the selection's frame on its way from the look of one control to that of the next.</summary>
public abstract class ModifiedOnUISelection : Component
{
    /// <summary>The layer appears with a look.</summary>
    public virtual void OnActivate(ButtonHighlightChangeSource look) => OnHighlightUpdated(look, look, 1);

    public virtual void OnHighlightBegin(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current) { }

    /// <param name="previous">The look that it had.</param>
    /// <param name="current">The look that it gets.</param>
    /// <param name="lerpValue">The share of the way, from 0 to 1.</param>
    public abstract void OnHighlightUpdated(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current, float lerpValue);

    public virtual void OnHighlightEnd(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current) { }

    /// <summary>The layer goes.</summary>
    public virtual void OnDeactivate() { }
}
