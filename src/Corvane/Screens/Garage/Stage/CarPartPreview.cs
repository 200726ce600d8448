using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Race.Ai;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver in its kart, only to be looked at: it wears the parts that are chosen and lights up those that are talked about.</summary>
public sealed class CarPartPreview : Component
{
    private const float DropHeight = 1.1f;
    private const float DropSeconds = 0.28f;

    private readonly Transform m_root = null!;
    private readonly bool m_showCharacter = true;
    private readonly bool m_showLockedPartVisuals = true;
    private readonly AnimationCurve m_highlightStrengthCurve = AnimationCurve.Constant(1);
    private readonly bool m_loopHighlight;
    private readonly float m_highlightDuration;
    private readonly float m_idleBreakerMinDelay;
    private readonly float m_idleBreakerMaxDelay = 1;
    private readonly Dictionary<CarPartType, CarPart> m_selection = [];
    private Dictionary<CarPart, List<CarPartInstance>> m_carPartInstances = [];
    private SceneObject? m_instantiatedObject;
    private Character? m_character;
    private PlayerState? m_playerState;
    private Routine? m_highlightRoutine;
    private Routine? m_idleBreakerLoopRoutine;

    /// <summary>Whether a kart stands here whose parts can be changed.</summary>
    public bool IsSetUp { get; private set; }

    /// <summary>Builds the kart from its templates, without parts. It drops in from above.</summary>
    public void SetUp(CarPartPreviewLoadedData loadedData, PlayerState playerState)
    {
        Unload();
        if (loadedData.CharacterTemplate is not { } template)
        {
            return;
        }
        m_playerState = playerState;
        m_instantiatedObject = Instantiate(template, m_root);
        m_character = m_instantiatedObject.GetComponentInChildren<Character>(true)!;
        DestroyImmediate(m_character.GetComponentInChildren<ControllerAI>(true));
        if (loadedData.CarPartTemplateLookup is { } parts && m_character.GetComponentInChildren<CarPartsPlacer>(true) is { } placer)
        {
            m_carPartInstances = placer.InitialisePreview(parts);
        }
        ForEachInstance(m_carPartInstances.Keys, part => part.Initialise(m_character));
        m_character.BaseVisualConfigurer.OrNull()?.Initialise(m_character);
        m_instantiatedObject.GetComponentInChildren<CharacterVisualConfigurer>(true).OrNull()?.ConfigureCharacter();
        m_character.AnimationController.Initialise(m_character, previewMode: true);
        if (!m_showCharacter)
        {
            m_character.AnimationController.SkeletonAnimator.OrNull()?.SceneObject.SetActive(false);
        }
        IsSetUp = true;
        StartAnimation();
        StartRoutine(DropIn(m_instantiatedObject.Transform));
    }

    /// <summary>Shows a part in its place, instead of the one before.</summary>
    public void UpdateCarPart(CarPartType type, CarPart carPart)
    {
        if (m_selection.TryGetValue(type, out CarPart before))
        {
            EnablePart(before, false);
        }
        m_selection[type] = carPart;
        EnablePart(carPart, true);
        bool isPlain = m_selection.Values.Any(part => m_carPartInstances.ContainsKey(part) && (CarPartDefinition.Get(part)?.IsGold != true || ShowsAsLocked(part)));
        if (m_character.OrNull() is { } character && character.BaseVisualConfigurer is { } body)
        {
            body.ResetVariant();
            body.SetVariant(isPlain ? CarPartVisualConfigurer.Variant.Default : CarPartVisualConfigurer.Variant.Golden);
            character.GetComponentInChildren<RacerModel>()!.IsShining = !isPlain;
        }
    }

    /// <summary>Lets the parts light up together; those that are not on the kart are left out.</summary>
    public void HighlightParts(IEnumerable<CarPart> carParts)
    {
        ResetHighlights();
        if (IsActiveAndEnabled)
        {
            m_highlightRoutine = StartRoutine(Highlight([.. carParts]));
        }
    }

    /// <summary>Takes the kart away.</summary>
    public void Unload()
    {
        ResetHighlights();
        StopAllRoutines();
        Destroy(m_instantiatedObject);
        (m_instantiatedObject, m_character, m_idleBreakerLoopRoutine, IsSetUp) = (null, null, null, false);
        m_carPartInstances = [];
        m_selection.Clear();
    }

    /// <summary>A kart that was still falling when the page was left stands on the ground now.</summary>
    protected override void OnEnable()
    {
        if (m_instantiatedObject != null)
        {
            m_instantiatedObject.Transform.LocalPosition = default;
        }
        StartAnimation();
    }

    protected override void OnDisable()
    {
        StopRoutine(m_idleBreakerLoopRoutine);
        m_idleBreakerLoopRoutine = null;
        ResetHighlights();
    }

    private void EnablePart(CarPart carPart, bool isShown)
    {
        bool isLocked = ShowsAsLocked(carPart);
        ForEachInstance([carPart], part =>
        {
            part.SceneObject.SetActive(isShown);
            if (isLocked)
            {
                part.OverrideVariant(CarPartVisualConfigurer.Variant.Locked);
            }
        });
    }

    private bool ShowsAsLocked(CarPart carPart) => m_showLockedPartVisuals && m_playerState?.GetCarPartState(carPart).IsLocked == true;

    private void ForEachInstance(IEnumerable<CarPart> carParts, Action<CarPartInstance> action)
    {
        foreach (CarPart carPart in carParts)
        {
            m_carPartInstances.GetValueOrDefault(carPart)?.ForEach(action);
        }
    }

    private void StartAnimation()
    {
        if (IsSetUp && IsActiveAndEnabled)
        {
            m_character!.AnimationController.TriggerSkipIntro();
            m_idleBreakerLoopRoutine ??= StartRoutine(BreakIdleness());
        }
    }

    private void ResetHighlights()
    {
        StopRoutine(m_highlightRoutine);
        ForEachInstance(m_carPartInstances.Keys, part => part.SetHighlightStrength(0));
    }

    private IEnumerator DropIn(Transform kart)
    {
        for (float time = 0; time < DropSeconds && kart != null; time += Time.UnscaledDelta)
        {
            float share = time / DropSeconds;
            kart.LocalPosition = new Vector3(0, DropHeight * (1 - (share * share)), 0);
            yield return null;
        }
        if (kart != null && m_character != null)
        {
            kart.LocalPosition = default;
            m_character.AnimationController.TriggerLandFromJump();
        }
    }

    private IEnumerator Highlight(CarPart[] carParts)
    {
        float time = 0;
        while (time < m_highlightDuration)
        {
            float strength = m_highlightStrengthCurve.Evaluate(time / m_highlightDuration);
            ForEachInstance(carParts, part => part.SetHighlightStrength(strength));
            time += Time.Delta;
            time -= m_loopHighlight && time >= m_highlightDuration ? m_highlightDuration : 0;
            yield return null;
        }
        ForEachInstance(carParts, part => part.SetHighlightStrength(0));
    }

    /// <summary>Now and then the driver does something.</summary>
    private IEnumerator BreakIdleness()
    {
        while (true)
        {
            yield return new WaitForSeconds(Rng.Shared.Range(m_idleBreakerMinDelay, m_idleBreakerMaxDelay));
            m_character!.AnimationController.TriggerIdleBreaker();
        }
    }
}
