using System.Collections;
using Corvane.Meta.Tutorial;
using Corvane.Screens.App;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>What a new player meets before the first page: a name, and a way to steer.</summary>
public sealed class FirstRunFlow : ComponentSingleton<FirstRunFlow>
{
    /// <summary>Steps that end once nothing of it is left to do.</summary>
    public IEnumerator RunFirstTimeFlow()
    {
        FTUEManager.Instance!.AttemptPhase(FTUEPhase.FirstBoot, out bool isNewPlayer);
        if (!isNewPlayer)
        {
            yield break;
        }
        bool isWaiting = true;
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.first_boot_setup, new FirstBootDialogParameters(() => isWaiting = false), replaceCurrent: true);
        while (isWaiting)
        {
            yield return null;
        }
    }
}
