using System.Collections;
using Corvane.Meta.Tutorial;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Gives the player a certain power-up when a lesson says so, keeps others away until then, and fires it at the rivals' leader.</summary>
public sealed class FiringListener : Component
{
    private readonly float m_pendingPowerupTime = 0.5f;
    private readonly float m_warmPowerupTime = 0.2f;
    private readonly string m_ftuePreventCollectAction = "";
    private readonly string m_ftueCollectAction = "";
    private readonly string m_ftueAllowFiring = "";
    private readonly string m_ftueTriggerButtonPress = "";
    private readonly Glimlet m_glimlet = Glimlet.ProjectileHoming;
    private readonly int m_glimletCount = 1;
    private bool m_isCollecting;
    private bool m_weaponReady;

    private static CharacterLocal? Player => RaceScene.Player as CharacterLocal;

    protected override void OnEnable() => FTUEManager.Instance!.OnFTUEAction += OnFTUEAction;

    protected override void OnDisable()
    {
        FTUEManager.Instance?.OnFTUEAction -= OnFTUEAction;
        PowerUpButton.ButtonOverride -= WarmPowerup;
    }

    private void OnFTUEAction(string action)
    {
        if (Player is not { IsFinished: false } player)
        {
            return;
        }
        if (action == m_ftueCollectAction && !m_isCollecting)
        {
            m_isCollecting = true;
            player.SetPendingPowerup();
            QXEventDispatch.GenerateEvent(EventNames.OnCharacterPowerupCollectPending, player);
            After(m_pendingPowerupTime, this, static listener => listener.Assign());
        }
        else if (action == m_ftuePreventCollectAction && !m_isCollecting && player.Params.CanCollectPowerup(out _))
        {
            player.Params.SetPowerupCollectPending();                       // whoever waits for one gets no other
        }
        else if (action == m_ftueAllowFiring && m_weaponReady)
        {
            m_weaponReady = false;
            PowerUpButton.ButtonOverride += WarmPowerup;
        }
    }

    private void Assign()
    {
        if (Player is { } player)
        {
            player.ClearPowerup(instant: true, steal: false);
            m_weaponReady = player.AssignPowerup(m_glimlet, m_glimletCount, instant: false, steal: false);
        }
    }

    /// <summary>Takes the one press that it has waited for.</summary>
    private bool WarmPowerup()
    {
        if (Player is { } player && player.TriggerPowerup(out _, out _))
        {
            PowerUpButton.ButtonOverride -= WarmPowerup;
            FTUEManager.Instance!.FireFTUEAction(m_ftueTriggerButtonPress);
            StartRoutine(Fire(player));
        }
        return true;
    }

    private IEnumerator Fire(CharacterLocal player)
    {
        yield return new WaitForSeconds(m_warmPowerupTime);
        if (RaceScene.Session.IsRunning)
        {
            Character? rival = RaceScene.Racers.GetDominantPlayerForTeam(Team.TeamB);
            player.OnWeaponFire(m_glimlet, m_glimletCount, -1, rival, RaceScene.Session.FixedServerTimeMilliseconds, 0);
        }
        Destroy(SceneObject);
    }
}
