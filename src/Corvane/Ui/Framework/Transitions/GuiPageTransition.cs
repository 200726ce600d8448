using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>A way in which pages come and go. It goes on whatever happens to the page, and tells when it is over unless the page has gone.</summary>
public abstract class GuiPageTransition : Component
{
    public Routine StartTransitionIn(GuiPage page, Action onFinished) => StartRoutine(Run(ProcessTransitionIn(page), page, onFinished));

    public Routine StartTransitionOut(GuiPage page, Action onFinished) => StartRoutine(Run(ProcessTransitionOut(page), page, onFinished));

    protected abstract IEnumerator ProcessTransitionIn(GuiPage page);

    protected abstract IEnumerator ProcessTransitionOut(GuiPage page);

    private static IEnumerator Run(IEnumerator steps, GuiPage page, Action onFinished)
    {
        yield return steps;
        if (page != null)
        {
            onFinished();
        }
    }
}
