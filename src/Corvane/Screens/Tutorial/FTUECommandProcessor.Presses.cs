using System.Collections;
using Corvane.Data.Progress;
using Corvane.Input.Mapping;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

/// <summary>Commands that wait until the player presses something. What lies over it takes the press and passes it on.</summary>
public sealed partial class FTUECommandProcessor
{
    private const string ButtonPressed = "FTUEButtonPressed";
    private const string ReadyToFire = "FTUEGlimletReadyToFire";

    /// <summary>What lies over the controls that the player may press.</summary>
    private readonly List<Selectable> m_areas = [];

    /// <summary>How a control draws the player's eye.</summary>
    private enum Light { Frame, CallToAction }

    private static void Press(SceneObject element)
    {
        QXCurveAnimatedGraphic.CancelGlobalInputCooldown();                 // the press that is passed on has begun it
        if (element.GetComponent<QXButton>() is { } button)
        {
            button.Press();
        }
        else
        {
            element.GetComponent<QXTappable>().OrNull()?.OnTap.Invoke();
        }
    }

    /// <param name="element">What is to be pressed.</param>
    /// <param name="light">How it is shown.</param>
    /// <param name="command">Says how the light lies.</param>
    /// <param name="isReal">Whether the control itself hears of it.</param>
    private IEnumerator Press(SceneObject element, Light light, FTUECommandDefinition command, bool isReal = true)
    {
        FTUEManager tutorial = FTUEManager.Instance!;
        bool isPressed = false;
        tutorial.OnFTUEAction += Hear;
        QXSelectable? control = element.GetComponent<QXSelectable>();
        if (light == Light.Frame)
        {
            m_view.LightUp(element, command.TextPosition == FTUETextPosition.Skewed);
        }
        m_view.Block(true);
        control.OrNull()?.SetCallToAction(light == Light.CallToAction);
        QXButton area = m_view.Cover(element, static () => Fire(ButtonPressed));
        try
        {
            LeadOnlyTo(area);
            while (!isPressed)
            {
                yield return null;
            }
            if (isReal)
            {
                Press(element);
            }
        }
        finally
        {
            tutorial.OnFTUEAction -= Hear;
            control.OrNull()?.SetCallToAction(false);
            m_view.Unlight();
            m_view.Block(false);
            LeadOnlyTo(null);
        }

        void Hear(string action) => isPressed |= action == ButtonPressed;
    }

    /// <summary>Any of several controls will do, also one that comes later.</summary>
    private IEnumerator PressAny(FTUECommandDefinition command)
    {
        string[] names = command.SceneElementName.Split(',');
        List<SceneObject> seen = [];
        SceneObject? pressed = null;
        try
        {
            while (pressed == null)
            {
                foreach (SceneObject element in names.SelectMany(ElementRepository.Instance!.GetAllNamedElements).Except(seen).ToArray())
                {
                    seen.Add(element);
                    LeadOnlyTo(m_view.Cover(element, () => pressed = element));
                }
                yield return null;
            }
            if (pressed.OrNull() is { } control)
            {
                Press(control);
            }
        }
        finally
        {
            m_view.Unlight();
            LeadOnlyTo(null);
        }
    }

    /// <summary>Waits for the shot. The button hears the key that fires by itself; a press on the screen is passed on to it.</summary>
    private IEnumerator PressPowerUp(SceneObject element)
    {
        bool isFired = false;
        m_view.Dim(true);
        m_view.LightUp(element, isSkewed: false);
        m_view.ShowHowToFire(element);
        m_view.Cover(element, PassOn).NeverSelectable = true;
        ControlMapping.Subscribe(GameInput.Fire, OnFire, InputTrigger.Down);
        Fire(ReadyToFire);
        try
        {
            while (!isFired)
            {
                yield return null;
            }
        }
        finally
        {
            ControlMapping.Unsubscribe(GameInput.Fire, OnFire);
            m_view.ShowHowToFire(null);
            m_view.Unlight();
            m_view.Dim(false);
        }

        void PassOn()
        {
            Fire(ButtonPressed);
            Press(element);
            isFired = true;
        }

        void OnFire(float value) => isFired |= !m_isRacePaused && SceneObject.ActiveInHierarchy;
    }

    /// <summary>Whoever is to press something is led to nothing else.</summary>
    private void LeadOnlyTo(QXButton? area)
    {
        if (area == null)
        {
            m_areas.Clear();
        }
        else
        {
            m_areas.Add(area);
        }
        LeadKeys();
        if (area != null)
        {
            QXSelectableController.Instance?.SelectThis(area);
        }
    }

    private void LeadKeys() => QXSelectableController.Instance?.OverrideList = m_areas.Count > 0 || FTUEManager.Instance!.IsNavigationBlockedByFTUE() ? m_areas : null;
}
