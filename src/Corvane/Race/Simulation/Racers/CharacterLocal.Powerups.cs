using Corvane.Data.PowerUps;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The player sees what the kart holds, and fires it only once it is shown.</summary>
public sealed partial class CharacterLocal
{
    private readonly CharacterEmitters.Location m_powerupPreviewSpawnLocation = CharacterEmitters.Location.Rear;

    /// <summary>The player sees that the first power-up has gone before the second one takes its place.</summary>
    private readonly float m_shiftDuration = 0.66f;
    private PowerupPreviewer? m_powerupPreviewer;

    public override bool PowerupReadyToDeploy => m_powerupPreviewer.OrNull() is not { IsReadyToDeploy: false } && base.PowerupReadyToDeploy;

    /// <summary>A team-mate's gift for the first slot is on its way, or one for the second slot.</summary>
    public bool IsGifting => m_powerupPreviewer.OrNull() is { IsGifting: true };

    public bool IsSecondaryGifting => m_powerupPreviewer.OrNull() is { IsSecondaryGifting: true };

    /// <summary>Counts boxes for the player, also those that bring nothing.</summary>
    public override bool CollectPowerup(out bool secondary)
    {
        if (IsFriendlyDominant && RaceScene.Session is { IsRunning: true } session)
        {
            session.CurrentRunData.IncreaseRunStat("Collide", "PowerupBox", RunData.TeamOnlineKey());
        }
        if (!base.CollectPowerup(out secondary))
        {
            return false;
        }
        if (!secondary)
        {
            SetPendingPowerup();
        }
        return true;
    }

    public void SetPendingPowerup() => m_powerupPreviewer.OrNull()?.SetPending();

    /// <summary>What arrives after the finish is too late. A power-up for the second slot is told like one for the first; only that one is shown at the kart.</summary>
    public override bool AssignPowerup(Glimlet powerup, int spawnCount, bool instant, bool steal)
    {
        if (IsFinished)
        {
            return false;
        }
        bool tookPrimary = base.AssignPowerup(powerup, spawnCount, instant, steal);
        if (GlimletDefinition.Get(powerup) is null)
        {
            return false;
        }
        if (tookPrimary && spawnCount > 0)
        {
            m_powerupPreviewer.OrNull()?.SetSelected(powerup, spawnCount, instant);
        }
        if (IsFriendlyDominant)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupAwarded);
        }
        return true;
    }

    public override bool GiftPowerup(Glimlet powerup, int count, int giverIndex, bool debug = false)
    {
        if (IsFinished)
        {
            return false;
        }
        bool secondary = base.GiftPowerup(powerup, count, giverIndex, debug);
        if (IsFriendlyDominant)
        {
            m_powerupPreviewer.OrNull()?.SetGifting(secondary);
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupGiftPending);
        }
        return secondary;
    }

    public override void StealPowerup(IReadOnlyList<int> sessionIndices)
    {
        if (IsFinished)
        {
            return;
        }
        base.StealPowerup(sessionIndices);
        if (IsFriendlyDominant)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupStealPending);
        }
    }

    /// <summary>Also what is still awaited is no longer shown, such as a box of which a lost race server has never heard.</summary>
    public override void ClearPowerup(bool instant, bool steal)
    {
        bool isShown = !Params.PrimaryPowerup.IsFree;
        base.ClearPowerup(instant, steal);
        if (m_powerupPreviewer.OrNull() is { } previewer && (isShown || previewer.IsGifting))
        {
            if (instant)
            {
                previewer.Clear();
            }
            else
            {
                previewer.SetRemaining(0, 0);
            }
        }
        if (IsFriendlyDominant)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupAwarded);
        }
    }

    public override bool TriggerPowerup(out Glimlet powerup, out int spawnCount)
    {
        (powerup, spawnCount) = (0, 0);
        if (m_powerupPreviewer.OrNull() is { IsReadyToDeploy: false } || !base.TriggerPowerup(out powerup, out spawnCount))
        {
            return false;
        }
        m_powerupPreviewer.OrNull()?.SetRemaining(Params.GetPowerupSpawnCount(), -1);
        return true;
    }

    public override void PreviewerShift()
    {
        base.PreviewerShift();
        if (base.PowerupReadyToDeploy)
        {
            m_powerupPreviewer.OrNull()?.SetSelected(Params.GetPowerupType(), Params.GetPowerupSpawnCount(), instant: false);
        }
    }

    protected override void CorrectPowerup(int spawnCount)
    {
        base.CorrectPowerup(spawnCount);
        m_powerupPreviewer.OrNull()?.SetSelected(Params.GetPowerupType(), spawnCount, instant: true);
    }

    protected override void BeginShift()
    {
        if (m_powerupPreviewer == null)
        {
            base.BeginShift();
        }
        else
        {
            After(m_shiftDuration, this, static racer => racer.PreviewerShift());
        }
    }

    public override void OnWeaponFire(Glimlet powerupType, int spawnCount, int level, Character? target, long triggerTime, int networkId)
    {
        base.OnWeaponFire(powerupType, spawnCount, level, target, triggerTime, networkId);
        m_powerupPreviewer.OrNull()?.SetRemaining(Params.GetPowerupSpawnCount(), triggerTime);
    }
}
