using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Ui.Feedback;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>How a racer gets power-ups, gives them away, loses them and fires them. The race server decides; its answers come back here.</summary>
public partial class Character
{
    /// <summary>Comes with the power-up that the racer holds now, or 0.</summary>
    public FastAction<Glimlet>? OnPowerupChanged { get; set; }

    /// <summary>Whether the racer can fire.</summary>
    public virtual bool PowerupReadyToDeploy => Params.GetPowerupType() != 0 && Params.GetPowerupSpawnCount() > 0;

    /// <summary>Whether the player of this device drives the racer.</summary>
    public bool IsLocalPlayer => CharacterSessionIndex == SessionManager.CurrentSession?.PlayerIndex;

    private static RunData RunData => RaceScene.Session.CurrentRunData;

    /// <summary>Asks for a power-up, as in a box; false when the racer can take none.</summary>
    public virtual bool CollectPowerup(out bool secondary)
    {
        secondary = false;
        if (HasModifier(Modifier.SlipstreamMayhemLeader) || RaceScene.Session is not { IsRunning: true } || IsFinished || !Params.CanCollectPowerup(out secondary))
        {
            return false;
        }
        Params.SetPowerupCollectPending();
        QXEventDispatch.GenerateEvent(EventNames.OnCharacterPowerupCollectPending, this);
        SessionPlayer!.GetActionMessage<PowerupCollectActionMessage>(ActionType.PowerupCollect)?.Send(0, secondary);
        return true;
    }

    /// <summary>Gives the racer a power-up, or takes all it has; true when the first slot took it.</summary>
    public virtual bool AssignPowerup(Glimlet powerup, int spawnCount, bool instant, bool steal)
    {
        bool tookPrimary = Params.AssignPowerup(powerup, spawnCount, steal);
        if (powerup != 0 && IsLocalPlayer)
        {
            RunData.IncreaseRunStat("PowerupsEquipped");
        }
        OnPowerupChanged.Invoke(powerup);
        return tookPrimary;
    }

    public virtual void ClearPowerup(bool instant, bool steal) => AssignPowerup(0, 0, instant: false, steal);

    /// <summary>Takes what the racer fires out of its slot; false when it can fire nothing.</summary>
    public virtual bool TriggerPowerup(out Glimlet powerup, out int spawnCount)
    {
        powerup = Params.TriggerPowerup(out spawnCount, out bool shifted);
        if (powerup == 0)
        {
            return false;
        }
        if (shifted)
        {
            PowerupUses next = Params.SecondaryPowerup;
            Params.ShiftedSpawnCount = next.SpawnCount;
            AssignPowerup(next.GlimletId, (int)GlimletStatus.PowerupShiftBuffering, instant: false, steal: false);
            BeginShift();
        }
        OnPowerupChanged.Invoke(Params.GetPowerupType());
        if (IsLocalPlayer)
        {
            RunData.IncreaseRunStat("Activated", powerup.GetString(), RunData.TeamOnlineKey());
        }
        return true;
    }

    /// <summary>The power-up from the second slot has arrived in the first one and can be fired.</summary>
    public virtual void PreviewerShift() => Params.CompleteShift();

    /// <summary>The race server has let the racer fire.</summary>
    public virtual void OnWeaponFire(Glimlet powerupType, int spawnCount, int level, Character? target, long triggerTime, int networkId) =>
        RaceScene.Weapons.OnFire(powerupType, spawnCount, level, this, target, triggerTime, networkId);

    /// <summary>What moves up arrives at once where nobody watches.</summary>
    protected virtual void BeginShift() => PreviewerShift();

    /// <summary>Takes a power-up from a team-mate; true when it is for the second slot.</summary>
    public virtual bool GiftPowerup(Glimlet powerup, int count, int giverIndex, bool debug = false)
    {
        if (SessionPlayer!.GetActionMessage<CharacterPowerupGiftActionMessage>(ActionType.CharacterPowerupGift) is not { } gift)
        {
            return false;
        }
        bool isSecondary = Params.SetPowerupGiftReceivePending();
        RaceScene.Racers.GetCharacterFromSessionIndex(giverIndex).OrNull()?.Params.SetPowerupGiftSentPending();
        gift.Send(powerup, count, giverIndex, debug, isSecondary);
        return isSecondary;
    }

    /// <summary>The race server has let a gift through.</summary>
    public void OnGiftPowerupOutcome(int giverIndex, Glimlet powerup, int spawnNumber, bool instant)
    {
        Character? giver = RaceScene.Racers.GetCharacterFromSessionIndex(giverIndex);
        giver.OrNull()?.ClearPowerup(instant: false, steal: false);
        AssignPowerup(powerup, spawnNumber, instant, steal: false);
        if (IsFriendlyDominant && giver != null)
        {
            RunData.IncreaseRunStat("Collected", "Gifts");
            FeedbackMessageDispatcher.GenerateCharacterFeedbackMessage(giver.CharacterID, CharacterID, SessionPlayer!.TeamID, StringTable.GetString("FEEDBACK_CHARACTERGIFTSTEAMMATE"));
        }
    }

    /// <summary>The race server says what the racer holds, and what behind it. What still waits for an answer will never get one: a shot or a gift of which the server has not heard comes back.</summary>
    public virtual void SyncState(Glimlet powerup, int spawnNumber, Glimlet second)
    {
        WeaponManager weapons = RaceScene.Weapons;
        bool hasLostShot = weapons.AnyPendingWeapons(CharacterSessionIndex);
        weapons.RemoveProjectiles(weapons.PendingWeapons(CharacterSessionIndex));
        ActivateEffect(CharacterEffectType.CharacterPowerupGhostStealPending, false);
        if (spawnNumber == 0)
        {
            ClearPowerup(instant: true, steal: false);
        }
        else if (powerup != Params.GetPowerupType() || (hasLostShot && powerup == second && Params.SecondaryPowerup.GlimletId == 0))
        {
            AssignPowerup(powerup, spawnNumber, instant: false, steal: false);      // what the racer holds has moved up from behind it
        }
        else if (hasLostShot || Params.GetPowerupSpawnCount() == (int)GlimletStatus.PowerupGiftSentPending)
        {
            CorrectPowerup(spawnNumber);
        }
    }

    /// <summary>The racer still holds the rest of a set, of which the race server knows how much is left.</summary>
    protected virtual void CorrectPowerup(int spawnCount) => Params.SetPowerupSpawnCount(spawnCount);

    /// <summary>Asks for a weapon that the racer's magnet drew in.</summary>
    public void CollectMagnetisedWeapon(Glimlet powerup)
    {
        if (Params.CanCollectPowerup(out _))
        {
            Params.SetPowerupCollectPending();
            QXEventDispatch.GenerateEvent(EventNames.OnCharacterWeaponMagnetPending, this, powerup);
            SessionPlayer!.GetActionMessage<PowerupCollectActionMessage>(ActionType.PowerupCollect)?.Send(powerup, isSecondary: false);
        }
    }

    /// <summary>Takes a power-up from the first of several racers that holds one.</summary>
    public virtual void StealPowerup(IReadOnlyList<int> sessionIndices)
    {
        if (sessionIndices.Count == 0 || RaceScene.Session.IsCutOff)
        {
            OnStealPowerupOutcome(-1, 0, 0, forceSteal: false);
            return;
        }
        ActivateEffect(CharacterEffectType.CharacterPowerupGhostStealPending, true);
        if (IsLocal)
        {
            Params.SetPowerupStealPending(true);
        }
        SessionPlayer!.GetActionMessage<CharacterPowerupStealActionMessage>(ActionType.CharacterPowerupSteal)?.Send(sessionIndices);
    }

    /// <summary>The race server says whom the racer robbed; -1 for nobody.</summary>
    public void OnStealPowerupOutcome(int opponentIndex, Glimlet powerup, int spawnNumber, bool forceSteal)
    {
        ActivateEffect(CharacterEffectType.CharacterPowerupGhostStealPending, false);
        Params.SetPowerupStealPending(false);
        if (IsLocalPlayer)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupStealPending);
        }
        if (opponentIndex < 0)
        {
            ActivateEffect(CharacterEffectType.CharacterPowerupGhostStealFail, true);
            return;
        }
        if (RaceScene.Racers.GetCharacterFromSessionIndex(opponentIndex) is not { } victim)
        {
            return;
        }
        if (forceSteal && Params.GetPowerupType() != 0)
        {
            ClearPowerup(instant: true, steal: false);
        }
        if (!Params.CanCollectPowerup(out _))
        {
            return;
        }
        victim.ClearPowerup(instant: false, steal: false);
        AssignPowerup(powerup, spawnNumber, instant: false, steal: true);
        ActivateEffect(CharacterEffectType.CharacterPowerupGhostStealSuccess, true);
        if (victim.IsFriendlyDominant)
        {
            RunData.IncreaseRunStat("PowerupStolenWithGhost", powerup.GetString());
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupStolen);
        }
    }
}
