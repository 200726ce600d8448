using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What is seen of a racer: whether it shows at all, what its kart is made of and wears, and the road under its wheels.</summary>
public abstract partial class CharacterBase
{
    private readonly List<MeshRenderer> m_playerMeshs = [];
    private readonly List<CarPartInstance> m_spawnedCarParts = [];
    private Dictionary<CarPartType, Dictionary<string, SceneObject?>> m_carPartTemplates = [];
    private TrackSurfaceTypes m_currentTrackSurfaceType;
    private VisibleFlag m_visibilityFlags;

    /// <summary>Reasons to hide a racer.</summary>
    [Flags]
    public enum VisibleFlag { Intro = 2, Powerup = 4, Invincibility = 8, Outro = 16 }

    /// <summary>Whether the racer is seen: there is no reason to hide it.</summary>
    public bool IsVisible => m_visibilityFlags == 0;

    /// <summary>How the kart's own body looks, or null.</summary>
    public CarPartVisualConfigurer? BaseVisualConfigurer => m_setup.BaseVisualConfigurer;

    /// <summary>The parts that were put on the racer's kart.</summary>
    public IReadOnlyList<CarPartInstance> SpawnedCarParts => m_spawnedCarParts;

    /// <summary>The template that was loaded for a part of the kart, or null.</summary>
    public SceneObject? GetCarPartTemplate(CarPartType type, string? variant) => m_carPartTemplates.GetValueOrDefault(type)?.GetValueOrDefault(variant ?? "");

    /// <summary>Whether the kart has parts and all of them are golden.</summary>
    public bool AreAllCarPartsGold() => m_spawnedCarParts.Count > 0 && m_spawnedCarParts.TrueForAll(part => CarPartDefinition.Get(part.CarPart)?.IsGold == true);

    /// <summary>Dresses the racer as an effect wants it, or as it was.</summary>
    public void SetMaterialEffect(CharacterMaterialEffectComponent.Type type, bool active)
    {
        for (int i = 0; i < m_setup.MeshMaterialEffects.Count; i++)
        {
            if (m_setup.MeshMaterialEffects[i].Effect == type)
            {
                SetMaterialEffect(m_setup.MeshMaterialEffects[i], active);
                return;
            }
        }
    }

    public bool IsVisibleSet(VisibleFlag flag) => (m_visibilityFlags & flag) == flag;

    /// <summary>Hides the racer for a reason, or takes the reason back. It shows when none is left.</summary>
    public void SetVisible(bool visible, VisibleFlag flag)
    {
        bool wasVisible = IsVisible;
        m_visibilityFlags = visible ? m_visibilityFlags & ~flag : m_visibilityFlags | flag;
        if (wasVisible != IsVisible)
        {
            m_playerMeshs.Clear();
            SceneObject.GetComponentsInChildren(true, m_playerMeshs);
            foreach (MeshRenderer mesh in m_playerMeshs)
            {
                mesh.Enabled = IsVisible;
            }
        }
    }

    /// <summary>Puts the parts on the kart for which templates were loaded, and lets the kart look as befits its driver.</summary>
    protected void SpawnCarParts(Character self)
    {
        if (m_setup.CarPartsPlacer != null && m_carPartTemplates.Count > 0)
        {
            m_spawnedCarParts.AddRange(m_setup.CarPartsPlacer.Initialise(this));
            m_spawnedCarParts.ForEach(part => part.Initialise(self));
        }
        m_setup.BaseVisualConfigurer.OrNull()?.Initialise(self);
    }

    private void SetMaterialEffect(CharacterMaterialEffectComponent effect, bool active)
    {
        foreach (CharacterMaterialEffectComponent.MeshMaterial mesh in effect.Materials)
        {
            if (mesh.IsValid)
            {
                mesh.Renderer!.SharedMaterial = active ? mesh.MaterialSwap : mesh.MaterialBase;
            }
        }
        foreach (CarPartInstance part in m_spawnedCarParts)
        {
            if (active)
            {
                part.OverrideVariant(effect.CarPartVariant);
            }
            else
            {
                part.ResetVariant();
            }
        }
        if (active)
        {
            m_setup.BaseVisualConfigurer.OrNull()?.SetVariant(effect.CarPartVariant);
        }
        else
        {
            m_setup.BaseVisualConfigurer.OrNull()?.ResetVariant();
        }
    }

    /// <summary>The road under the wheels is seen and heard, but not while the racer stands or is in the air.</summary>
    private void UpdateTrackSurfaceEffect()
    {
        TrackSurfaceTypes surface = CurrentSpeed > 0 ? TrackMovementController.GetTrackSurfaceType() : 0;
        CharacterEffectType effect = TrackManager.GetSurfaceEffect(m_currentTrackSurfaceType);
        if (surface != m_currentTrackSurfaceType)
        {
            CharacterEffectType next = TrackManager.GetSurfaceEffect(surface);
            if (next != effect)
            {
                ActivateEffect(effect, play: false);
                ActivateEffect(next, play: true);
            }
            (m_currentTrackSurfaceType, effect) = (surface, next);
        }
        if (IsInAir != WasInAir)
        {
            EnableCharacterEffectEmissions(effect, !IsInAir);
        }
    }
}
