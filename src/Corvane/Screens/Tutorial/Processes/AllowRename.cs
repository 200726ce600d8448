using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Progress;
using Corvane.Meta.Platform;

namespace Corvane.Screens.Tutorial;

/// <summary>Whoever has a name is not asked for one; the system asks all others about notices first.</summary>
public sealed class AllowRename(FTUECommandDefinition instruction, FTUECommandProcessor processor) : GuidedProcess(instruction, processor)
{
    public override IEnumerator? OnEnter()
    {
        if (PlayerStateManager.Instance!.LocalPlayerState.PlayerName.Length > 0)
        {
            Processor.SkipNextStep();
        }
        else
        {
            NotificationManager.TryPromptForNotifications();
        }
        return null;
    }
}
