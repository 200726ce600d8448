using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows the uses of one kind of power-up that the player holds, each as a small model on a holder.</summary>
internal sealed class GlimletPreview(Glimlet glimlet, string chargeStart, string chargeLoop)
{
    public const int MaxGlimletSlotCount = 3;

    private readonly Slot?[] m_slots = new Slot?[MaxGlimletSlotCount];

    public Glimlet Glimlet => glimlet;

    /// <summary>Makes a first model, so that it is there when the player gets the power-up.</summary>
    public void Prepare() => (m_slots[0] ??= new Slot(MakeModel())).Root.SetActive(false);

    /// <summary>Puts so many models on the holders; <see cref="SetActive"/> shows them.</summary>
    public void Reset(int count, SceneObject[] anchors, ParticleSystem?[] chargeEffects, ParticleSystem?[] expireEffects)
    {
        for (int i = 0; i < count; i++)
        {
            anchors[i].Transform.LocalScale = Vector3.One;
            anchors[i].Transform.LocalRotation = Quaternion.Identity;
            Slot slot = m_slots[i] ??= new Slot(MakeModel());
            slot.Root.Transform.SetParent(anchors[i].Transform, keepWorld: false);
            slot.Holder = anchors[i].GetComponent<ClipPlayer>();
            slot.LinkScaler(anchors[i].GetComponent<Scaler>());
            (slot.ChargePfx, slot.ExpirePfx) = (chargeEffects[i], expireEffects[i]);
        }
        foreach (Slot? slot in m_slots)
        {
            if (slot is not null)
            {
                slot.Root.SetActive(false);
                slot.CurrentState = Slot.State.Inactive;
            }
        }
    }

    /// <summary>Uses from a number on have been fired and charge until they go off.</summary>
    public void SetCharging(int count)
    {
        for (int i = count; i < MaxGlimletSlotCount; i++)
        {
            if (m_slots[i] is not { Root.ActiveSelf: true } slot)
            {
                continue;
            }
            slot.CurrentState = Slot.State.Charging;
            Charge(slot);
            ParticleManager.Instance.OrNull()?.PlayAndTrackParticle(slot.ChargePfx, priorityEffect: false);
        }
    }

    /// <summary>Shows so many uses; those that were there before go.</summary>
    public void SetActive(int count)
    {
        for (int i = 0; i < MaxGlimletSlotCount; i++)
        {
            if (m_slots[i] is not { } slot)
            {
                continue;
            }
            if (i >= count && slot.Root.ActiveSelf)
            {
                SetExpiring(slot);
            }
            else
            {
                slot.Root.SetActive(i < count);
                slot.CurrentState = i < count ? Slot.State.Ready : Slot.State.Inactive;
            }
            ParticleManager.Instance.OrNull()?.StopAndDeactivateParticle(slot.ChargePfx);
        }
    }

    private SceneObject MakeModel() =>
        GlimletManager.GetPendingPowerupTemplateFor(glimlet).OrNull() is { } template ? EngineObject.Instantiate(template) : new SceneObject(glimlet.GetString());

    private static void SetExpiring(Slot slot)
    {
        slot.CurrentState = Slot.State.Expiring;
        slot.Holder.OrNull()?.Stop();
        ParticleManager.Instance.OrNull()?.PlayAndTrackParticle(slot.ExpirePfx, priorityEffect: false);
        slot.ScaleOut();
    }

    private void Charge(Slot slot)
    {
        if (slot.Holder.OrNull() is { } holder)
        {
            holder.Play(chargeStart);
            holder.After(holder[chargeStart].Clip.Length, (slot, holder, chargeStart, chargeLoop), static begun =>
            {
                if (begun.slot.CurrentState == Slot.State.Charging && begun.slot.Root.OrNull()?.ActiveInHierarchy == true && !begun.holder.IsPlayingClip(begun.chargeStart))
                {
                    begun.holder.Play(begun.chargeLoop);
                }
            });
        }
    }

    /// <summary>One use.</summary>
    private sealed class Slot(SceneObject root)
    {
        private Scaler? m_scaler;

        public enum State { Inactive, Ready, Charging, Expiring }

        public SceneObject Root => root;

        public State CurrentState { get; set; }

        public ParticleSystem? ChargePfx { get; set; }

        public ParticleSystem? ExpirePfx { get; set; }

        public ClipPlayer? Holder { get; set; }

        public void LinkScaler(Scaler? scaler)
        {
            if (ReferenceEquals(scaler, m_scaler))
            {
                scaler.OrNull()?.Restore();
                return;
            }
            if (m_scaler.OrNull() is { } old)
            {
                old.Restore();
                old.ScaleComplete -= OnExpireScaleComplete;
            }
            m_scaler = scaler;
            if (m_scaler.OrNull() is { } linked)
            {
                linked.ScaleComplete += OnExpireScaleComplete;
            }
        }

        public void ScaleOut()
        {
            if (m_scaler.OrNull() is { } scaler)
            {
                scaler.Activate(reverse: false);
            }
            else
            {
                OnExpireScaleComplete();
            }
        }

        private void OnExpireScaleComplete()
        {
            if (CurrentState != State.Ready)
            {
                Root.SetActive(false);
                CurrentState = State.Inactive;
            }
            m_scaler.OrNull()?.Restore();
        }
    }
}
