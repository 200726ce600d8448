using System.Text.Json;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Tarvo.Enums;

namespace Corvane.Input.Bindings;

/// <summary>What the keys, buttons and gestures of one kind of device do. Each connected device gets a copy of its own.</summary>
public sealed class GameInputBinding : DataAsset
{
    private static readonly JsonSerializerOptions s_saveFormat = new() { IncludeFields = true, RespectNullableAnnotations = true };

    private InputType m_bindingInputType = InputType.Unsupported;
    private bool m_isInitialised;
    private GameInputBinding? m_origin;

    /// <summary>Always applies, whatever is connected.</summary>
    public bool ForcedBinding { get; set; }

    /// <summary>Whether the player may change the controls.</summary>
    public bool AllowRemapping { get; set; }

    /// <summary>What an unknown controller counts as when it uses this set.</summary>
    public InputType FallbackInputType { get; set; } = InputType.Unsupported;

    /// <summary>One record for each game input.</summary>
    public List<BindingData> BindingData { get; set; } = [];

    /// <summary>What mouse buttons do beside the keys. They go on doing it when the player changes those, unless he gives them something else to do.</summary>
    public List<BindingData> MouseBindings { get; set; } = [];

    public List<BindingIdentifier> BindingIdentifiers { get; set; } = [];

    /// <summary>What the controller's name gave away.</summary>
    public InputType InputTypeOverride { get; private set; } = InputType.Unsupported;

    public int JoystickIndex { get; private set; } = ControlMapping.AnyJoystick;

    public int Priority { get; private set; } = -1;

    /// <summary>Whether the player has changed these controls.</summary>
    public bool IsRemapped { get; private set; }

    /// <summary>The kind of device that this set stands for.</summary>
    public InputType BindingInputType
    {
        get => InputTypeOverride == InputType.Unsupported ? m_bindingInputType : InputTypeOverride;
        set => m_bindingInputType = value;
    }

    /// <summary>A copy for one device. What the player changes in it is changed here too, so that it outlasts the device.</summary>
    public GameInputBinding CopyFor(int joystickIndex, int priority, string identifier)
    {
        GameInputBinding copy = Instantiate(this);
        copy.m_origin = this;
        copy.Setup(joystickIndex, priority, identifier);
        copy.AddMouseButtons();
        return copy;
    }

    /// <summary>Makes a copy the set of one device; later calls change nothing.</summary>
    public void Setup(int joystickIndex, int priority, string identifier)
    {
        if (m_isInitialised)
        {
            return;
        }
        (m_isInitialised, JoystickIndex, Priority) = (true, joystickIndex, priority);
        foreach (BindingIdentifier known in BindingIdentifiers)
        {
            if (identifier.Contains(known.Identifier, StringComparison.Ordinal))
            {
                InputTypeOverride = known.InputType;
            }
        }
    }

    /// <summary>From now on this key alone produces the game input.</summary>
    public void RemapGameInput(GameInput gameInput, KeyCode key)
    {
        Clear(gameInput).ButtonBindings = [new ButtonBinding { Key = key }];
        m_origin.OrNull()?.RemapGameInput(gameInput, key);
    }

    /// <summary>From now on this axis alone produces the game input.</summary>
    public void RemapGameInput(GameInput gameInput, string axis, List<InputModifier> modifiers)
    {
        Clear(gameInput).AxisBindings = [new AxisBinding { Axis = axis, Modifiers = modifiers }];
        m_origin.OrNull()?.RemapGameInput(gameInput, axis, modifiers);
    }

    /// <summary>The swipes of each game input.</summary>
    public Dictionary<GameInput, List<SwipeBinding>> CreateGameInputToSwipeLookup() => BindingData.ToDictionary(data => data.GameInput, data => data.SwipeBindings);

    /// <summary>The controls as text, to be kept over a restart.</summary>
    public string ToSave()
    {
        foreach (BindingData data in BindingData)
        {
            data.SaveModifierNames();
        }
        return JsonSerializer.Serialize(BindingData, s_saveFormat);
    }

    /// <summary>Puts the controls back as they were, and whether they counted as the player's own.</summary>
    public void Restore(string text, bool isRemapped)
    {
        UpdateFromSave(text);
        IsRemapped = isRemapped;
    }

    /// <summary>Takes over saved controls. Inputs that the save does not know keep theirs, and so do all when it cannot be read.</summary>
    public void UpdateFromSave(string text)
    {
        List<BindingData> saved;
        try
        {
            saved = JsonSerializer.Deserialize<List<BindingData>>(text, s_saveFormat) ?? [];
        }
        catch (JsonException failure)
        {
            QXOutput.LogError($"The saved controls of '{Name}' cannot be read: {failure.Message}", this);
            return;
        }
        IsRemapped = true;
        InputModifier[] allModifiers = [.. Engine.Resources.Loaded<InputModifier>()];
        foreach (BindingData data in saved)
        {
            data.LoadModifiersByName(allModifiers);
            int place = BindingData.FindIndex(own => own.GameInput == data.GameInput);
            if (place >= 0)
            {
                data.TakeOrderOf(BindingData[place]);
                BindingData[place] = data;
            }
        }
    }

    private void AddMouseButtons()
    {
        foreach (BindingData beside in MouseBindings)
        {
            BindingData.Find(data => data.GameInput == beside.GameInput)?.ButtonBindings.AddRange(beside.ButtonBindings.FindAll(IsFree));
        }

        bool IsFree(ButtonBinding button) => !BindingData.Exists(data => data.ButtonBindings.Exists(taken => taken.Key == button.Key));
    }

    private BindingData Clear(GameInput gameInput)
    {
        IsRemapped = true;
        BindingData? data = BindingData.Find(data => data.GameInput == gameInput);
        if (data is null)
        {
            BindingData.Add(data = new BindingData { GameInput = gameInput });
        }
        data.ButtonBindings = [];
        data.AxisBindings = [];
        data.SwipeBindings = [];
        return data;
    }
}
