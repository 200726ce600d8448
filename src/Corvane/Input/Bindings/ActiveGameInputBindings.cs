using Corvane.Input.Mapping;
using Corvane.Input.Processors;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Bindings;

/// <summary>The binding sets in force: a copy for each connected controller, and the set that always applies.</summary>
public sealed class ActiveGameInputBindings : SingleDataAsset
{
    private BaseControllerProvider? m_baseControllerProvider;

    /// <summary>The binding sets of this platform; the first that knows a controller's name serves it.</summary>
    public List<GameInputBinding> DesktopBindings { get; set; } = [];

    /// <summary>Whether changed controls are kept over a restart.</summary>
    public bool AllowSaveLoad { get; set; }

    public List<GameInputBinding> CurrentInputBindings { get; } = [];

    /// <summary>The controls with which the game came, for <see cref="Restore"/>.</summary>
    public IReadOnlyList<(string Controls, bool IsRemapped)> Usual { get; private set; } = [];

    /// <summary>Comes after the sets in force have changed.</summary>
    public event Action<List<GameInputBinding>>? OnCurrentInputBindingsUpdate;

    public void Initialise(BaseControllerProvider? controllerProvider)
    {
        m_baseControllerProvider = controllerProvider;
        Usual = Usual.Count > 0 ? Usual : Describe();
        if (AllowSaveLoad)
        {
            QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        }
        RefreshBindings();
        if (controllerProvider is not null)
        {
            controllerProvider.OnControllerConnectionUpdate += RefreshBindings;
        }
    }

    public void Shutdown()
    {
        if (m_baseControllerProvider is { } provider)
        {
            provider.OnControllerConnectionUpdate -= RefreshBindings;
        }
        m_baseControllerProvider = null;
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    /// <summary>All controls as they are now, for <see cref="Restore"/>, and whether the player has changed them.</summary>
    public IReadOnlyList<(string Controls, bool IsRemapped)> Describe() => [.. DesktopBindings.Select(set => (set.ToSave(), set.IsRemapped))];

    public void Restore(IReadOnlyList<(string Controls, bool IsRemapped)> sets)
    {
        for (int i = 0; i < sets.Count; i++)
        {
            DesktopBindings[i].Restore(sets[i].Controls, sets[i].IsRemapped);
        }
        RefreshBindings();
    }

    /// <summary>Chooses the sets anew for the controllers that are connected now.</summary>
    public void RefreshBindings()
    {
        if (DesktopBindings.Count == 0)
        {
            return;
        }
        CurrentInputBindings.Clear();
        IReadOnlyList<string> names = m_baseControllerProvider?.GetControllerNames() ?? [];
        for (int i = 0; i < names.Count; i++)
        {
            AddSetFor(names[i], i);
        }
        if (DesktopBindings.Find(set => set.ForcedBinding) is { } forced)
        {
            AddCopy(forced, ControlMapping.AnyJoystick, 0, forced.Name);
        }
        CurrentInputBindings.Sort((a, b) => a.Priority.CompareTo(b.Priority));
        OnCurrentInputBindingsUpdate?.Invoke(CurrentInputBindings);
    }

    /// <summary>The first key or button that a kind of device has for a game input. The mouse has its buttons among the keys.</summary>
    public KeyCode FirstKeyFor(GameInput gameInput, InputType inputType)
    {
        bool isMouse = inputType == InputType.Mouse;
        return CurrentInputBindings.Find(set => set.BindingInputType == (isMouse ? InputType.Keyboard : inputType)).OrNull()?.BindingData.Find(data => data.GameInput == gameInput)
            ?.ButtonBindings.Find(button => !isMouse || InputUtilities.IsMouseKeyCode(button.Key))?.Key ?? KeyCode.None;
    }

    private void AddSetFor(string controller, int joystickIndex)
    {
        for (int priority = 0; priority < DesktopBindings.Count; priority++)
        {
            if (IdentifierFor(DesktopBindings[priority], controller) is { } identifier)
            {
                AddCopy(DesktopBindings[priority], joystickIndex, priority, identifier);
                return;
            }
        }
    }

    /// <summary>What a set takes a controller for: its own name when the set knows it, or the set's stand-in for unknown ones.</summary>
    private static string? IdentifierFor(GameInputBinding set, string controller)
    {
        if (set.BindingIdentifiers.Exists(known => controller.Contains(known.Identifier, StringComparison.OrdinalIgnoreCase)))
        {
            return controller;
        }
        return set.ForcedBinding && set.FallbackInputType != InputType.Unsupported
            ? set.BindingIdentifiers.Find(known => known.InputType == set.FallbackInputType)?.Identifier
            : null;
    }

    private void AddCopy(GameInputBinding set, int joystickIndex, int priority, string identifier) =>
        CurrentInputBindings.Add(set.CopyFor(joystickIndex, priority, identifier));

    /// <summary>Keeps the sets that the player has changed; the others follow the game's own controls.</summary>
    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        foreach (GameInputBinding set in DesktopBindings)
        {
            if (set.IsRemapped)
            {
                properties.AddProperty(set.Name, set.ToSave());
            }
            else
            {
                properties.RemoveProperty(set.Name);
            }
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        foreach (GameInputBinding set in DesktopBindings)
        {
            if (properties.AsString(set.Name) is { Length: > 0 } saved)
            {
                set.UpdateFromSave(saved);
            }
        }
        RefreshBindings();
    }
}
