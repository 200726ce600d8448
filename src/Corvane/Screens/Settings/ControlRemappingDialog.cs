using System.Collections;
using Corvane.Input;
using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Navigation;
using Corvane.Input.Processors;
using Corvane.Localisation;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>
/// Asks for the controls one after another and binds each to the next key, button or stick that the player uses. The first one used decides
/// whose controls are changed: those of the keyboard or those of a gamepad. Whoever leaves before the last one keeps what was chosen until then,
/// unless one key would do two things.
/// </summary>
public sealed class ControlRemappingDialog : GuiPageContent
{
    private static readonly KeyCode[] s_allKeyCodes = [.. Enum.GetValues<KeyCode>().Where(key => key is not (KeyCode.None or KeyCode.Escape or KeyCode.MouseLeft or >= KeyCode.GamepadSouth))];

    private static readonly string[] s_axes = [.. Enumerable.Range(1, 6).Select(static number => $"Axis {number}")];

    private readonly List<KeyCode> m_newlyMappedKeyCodes = [];
    private IReadOnlyList<(string Controls, bool IsRemapped)> m_before = [];
    private readonly GameInput[] m_remappableGameInputs = [];
    private readonly RemapStep[] m_steps = [];
    private float m_axisInputThreshold = 0.8f;
    private readonly InputModifier m_clampToPositiveModifier = null!;
    private readonly InputModifier m_clampToNegativeModifier = null!;
    private readonly EngineEvent m_onControlRemapped = new();
    private readonly EngineEvent m_onControlRemappingFinished = new();
    private int m_currentRemapIndex;
    private int? m_joystickBeingRemapped;
    private bool m_readyToQueryInput;

    /// <summary>Which control the player is to choose now.</summary>
    public Bindable<string> Prompt { get; } = new();

    private static ActiveGameInputBindings Active => QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings;

    private static List<GameInputBinding> Bindings => Active.CurrentInputBindings;

    private GameInput CurrentGameInput => m_remappableGameInputs[m_currentRemapIndex];

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        (m_currentRemapIndex, m_joystickBeingRemapped) = (0, null);
        m_newlyMappedKeyCodes.Clear();
        m_before = Active.Describe();
        StartRoutine(WaitForNoInput());
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_readyToQueryInput = false;
        StopAllRoutines();
        if (DoesOneKeyTwoThings())
        {
            Active.Restore(m_before);
        }
        QXPropertyStore.SaveDelayed();
        base.OnHide(parameters, reason);
    }

    public void Action_Close() => ParentPage.Close();

    /// <summary>Gives all devices the controls with which the game came.</summary>
    public void Action_TakeUsual()
    {
        Active.Restore(Active.Usual);
        m_newlyMappedKeyCodes.Clear();
        Action_Close();
    }

    protected override void Update()
    {
        if (!m_readyToQueryInput || !(QueryForAndRemapButtonInput() || QueryForAndRemapAxisInput()))
        {
            return;
        }
        Active.RefreshBindings();
        if (++m_currentRemapIndex == m_remappableGameInputs.Length)
        {
            m_readyToQueryInput = false;
            m_onControlRemappingFinished.Invoke();
            Action_Close();
        }
        else
        {
            m_onControlRemapped.Invoke();
            StartRoutine(WaitForNoInput());
        }
    }

    /// <summary>Whether a key that was chosen still has what it did before, since the player was not asked for that any more.</summary>
    private bool DoesOneKeyTwoThings()
    {
        IEnumerable<GameInput> unasked = m_remappableGameInputs.Skip(m_currentRemapIndex);
        return Bindings.Find(set => set.JoystickIndex == m_joystickBeingRemapped && set.AllowRemapping) is { } set
            && set.BindingData.Exists(data => unasked.Contains(data.GameInput) && data.ButtonBindings.Exists(button => m_newlyMappedKeyCodes.Contains(button.Key)));
    }

    /// <summary>One press binds one control: the next is asked for once everything is let go.</summary>
    private IEnumerator WaitForNoInput()
    {
        m_readyToQueryInput = false;
        Prompt.Value = StringTable.GetString("LABEL_REMAP_" + CurrentGameInput.GetString());
        for (int i = 0; i < m_steps.Length; i++)
        {
            m_steps[i].Show(i - m_currentRemapIndex);
        }
        do
        {
            yield return null;
        }
        while (IsAnythingHeld());
        m_readyToQueryInput = true;
    }

    private bool IsAnythingHeld() =>
        Array.Exists(s_allKeyCodes, Engine.Input.GetKey) || FindButton(Engine.Input.GetKey, out _, out _) || FurthestAxis(out _, out _, out _);

    private bool QueryForAndRemapButtonInput()
    {
        KeyCode key = Array.Find(s_allKeyCodes, Engine.Input.GetKeyDown);
        key = FindButton(Engine.Input.GetKeyDown, out KeyCode button, out int joystick) ? button : key;
        if (key == KeyCode.None || ChooseBinding(joystick) is not { } binding)
        {
            return false;
        }
        if (m_newlyMappedKeyCodes.Contains(key))
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("LABEL_REMAP_TAKEN"), pushMessageToFront: true);
            return false;
        }
        binding.RemapGameInput(CurrentGameInput, key);
        m_newlyMappedKeyCodes.Add(key);
        return true;
    }

    /// <summary>Looks through all buttons of all gamepads that have controls of their own.</summary>
    private static bool FindButton(Func<KeyCode, bool> isMeant, out KeyCode button, out int joystick)
    {
        (button, joystick) = (KeyCode.None, ControlMapping.AnyJoystick);
        foreach (GameInputBinding set in Bindings)
        {
            for (KeyCode generic = KeyCode.GamepadSouth; set.JoystickIndex >= 0 && generic < KeyCode.GamepadSouth + Engine.Input.GamepadButtons; generic++)
            {
                if (isMeant(InputUtilities.GetJoystickMappedKeyCode(generic, set.JoystickIndex)))
                {
                    (button, joystick) = (generic, set.JoystickIndex);
                }
            }
        }
        return button != KeyCode.None;
    }

    private bool QueryForAndRemapAxisInput()
    {
        if (!FurthestAxis(out string axis, out int joystick, out float value) || ChooseBinding(joystick) is not { } binding)
        {
            return false;
        }
        binding.RemapGameInput(CurrentGameInput, axis, [value > 0 ? m_clampToPositiveModifier : m_clampToNegativeModifier]);
        return true;
    }

    /// <summary>The controls of a device, if they may be changed and no other device was used first.</summary>
    private GameInputBinding? ChooseBinding(int joystick)
    {
        GameInputBinding? binding = Bindings.Find(set => set.JoystickIndex == joystick && set.AllowRemapping);
        if (binding != null)
        {
            m_joystickBeingRemapped ??= joystick;
        }
        return joystick == m_joystickBeingRemapped ? binding : null;
    }

    private bool FurthestAxis(out string axis, out int joystick, out float value)
    {
        (axis, joystick, value) = ("", ControlMapping.AnyJoystick, 0);
        foreach (GameInputBinding set in Bindings)
        {
            foreach (string generic in set.JoystickIndex >= 0 ? s_axes : [])
            {
                float reading = Engine.Input.GetAxis(InputUtilities.GetJoystickMappedAxis(generic, set.JoystickIndex));
                if (Math.Abs(reading) > Math.Max(m_axisInputThreshold, Math.Abs(value)))
                {
                    (axis, joystick, value) = (generic, set.JoystickIndex, reading);
                }
            }
        }
        return joystick >= 0;
    }
}
