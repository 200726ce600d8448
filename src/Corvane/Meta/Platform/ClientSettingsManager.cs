using System.Globalization;
using ClientDataApi;
using Corvane.Data;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>
/// Values by which the game can be tuned without a new build. What the server sent at the login counts first, then what this device
/// kept of earlier logins, then the default of the definitions.
/// </summary>
public sealed class ClientSettingsManager : ISystem
{
    private readonly Dictionary<ClientSettingsTypes, ValueTypes> m_kinds = [];
    private readonly Dictionary<ClientSettingsGroupTypes, Dictionary<ClientSettingsTypes, Setting>> m_settingGroupDefinitions = [];
    private readonly Dictionary<ClientSettingsGroupTypes, Dictionary<ClientSettingsTypes, Setting>> m_settingGroupDefaults = [];
    private readonly List<SettingData> m_localSavedSettings = [];
    private ClientSettingsGroupList? m_taken;

    public ClientSettingsManager()
    {
        foreach (ClientSettingsDefinition? definition in DataManager.GameDefinitions?.ClientSettings ?? [])
        {
            m_kinds[definition!.Type] = definition.ValueType;
        }
        foreach (ClientSettingsGroupDefaultsDefinition? record in DataManager.GameDefinitions?.ClientSettingsGroupDefaults ?? [])
        {
            Add(m_settingGroupDefaults, record!.Type, record.Setting, record.ValueAsString);
            if (record.LocalSaved)
            {
                m_localSavedSettings.Add(new SettingData(record.Type, record.Setting, m_kinds.GetValueOrDefault(record.Setting)));
            }
        }
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => OnInitialise());
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => OnShutdown());
        QXEventDispatch.GenerateEvent(EventNames.ClientSettingsLoaded);
    }

    /// <summary>What the server sent, or this device kept of it. Who was here before is in before the login, which may bring other values at any time.</summary>
    private Dictionary<ClientSettingsGroupTypes, Dictionary<ClientSettingsTypes, Setting>> Sent
    {
        get
        {
            if (m_taken != DataManager.ClientSettingsGroups)
            {
                m_taken = DataManager.ClientSettingsGroups;
                foreach (ClientSettingsGroup group in m_taken?.Groups?.OfType<ClientSettingsGroup>() ?? [])
                {
                    foreach (ClientSetting setting in group.Settings?.OfType<ClientSetting>() ?? [])
                    {
                        Add(m_settingGroupDefinitions, group.Type, setting.Type, setting.Value);
                    }
                }
            }
            return m_settingGroupDefinitions;
        }
    }

    /// <summary>The text of a setting, or null.</summary>
    public string? GetSettingAsString(ClientSettingsGroupTypes group, ClientSettingsTypes setting) => GetSetting(group, setting)?.Value;

    public bool GetSettingAsBool(ClientSettingsGroupTypes group, ClientSettingsTypes setting) => GetSetting(group, setting)?.ValueAsBool ?? false;

    public float GetSettingAsFloat(ClientSettingsGroupTypes group, ClientSettingsTypes setting) => GetSetting(group, setting)?.ValueAsFloat ?? 0;

    public long GetSettingAsLong(ClientSettingsGroupTypes group, ClientSettingsTypes setting) => GetSetting(group, setting)?.ValueAsLong ?? 0;

    /// <summary>The low half of a whole number, as enumerations need it.</summary>
    public int GetSettingAsInt(ClientSettingsGroupTypes group, ClientSettingsTypes setting) => unchecked((int)GetSettingAsLong(group, setting));

    /// <summary>The groups in which the server sent a setting.</summary>
    public List<ClientSettingsGroupTypes> GetSettingsGroupTypesContainingSettingType(ClientSettingsTypes setting) =>
        [.. Sent.Where(group => group.Value.ContainsKey(setting)).Select(group => group.Key)];

    /// <summary>What the server sent in a group.</summary>
    public List<ClientSettingsTypes> GetSettingTypes(ClientSettingsGroupTypes group) => [.. Sent.GetValueOrDefault(group)?.Keys ?? Enumerable.Empty<ClientSettingsTypes>()];

    private Setting? GetSetting(ClientSettingsGroupTypes group, ClientSettingsTypes setting) =>
        Sent.GetValueOrDefault(group)?.GetValueOrDefault(setting) ?? m_settingGroupDefaults.GetValueOrDefault(group)?.GetValueOrDefault(setting);

    private void Add(Dictionary<ClientSettingsGroupTypes, Dictionary<ClientSettingsTypes, Setting>> groups, ClientSettingsGroupTypes group, ClientSettingsTypes type, string? value)
    {
        if (!m_kinds.TryGetValue(type, out ValueTypes kind))
        {
            Log.Error($"The definitions do not know the client setting {type.GetString()}");
        }
        else if (value is not null)
        {
            groups.TryGetOrNew(group)[type] = new Setting(value, kind);
        }
    }

    private void OnInitialise()
    {
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnShutdown()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        foreach (SettingData saved in m_localSavedSettings)
        {
            if (properties.GetProperty(saved.Key)?.Value is { } value)
            {
                Sent.TryGetOrNew(saved.GroupType).TryAdd(saved.SettingType, new Setting(value, saved.ValueType));
            }
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        foreach (SettingData saved in m_localSavedSettings)
        {
            if (Sent.GetValueOrDefault(saved.GroupType)?.GetValueOrDefault(saved.SettingType) is { } setting)
            {
                properties.AddProperty(saved.Key, setting.Value);
            }
        }
    }

    /// <summary>A value as text, and what that means as another kind of value.</summary>
    private sealed class Setting
    {
        public Setting(string value, ValueTypes kind)
        {
            Value = value;
            if (kind == ValueTypes.Boolean)
            {
                ValueAsBool = value == "1";
            }
            else if (kind is ValueTypes.Number or ValueTypes.Enum)
            {
                ValueAsFloat = float.TryParse(value, CultureInfo.InvariantCulture, out float real) ? real : 0;
                ValueAsLong = long.TryParse(value, CultureInfo.InvariantCulture, out long whole) ? whole : 0;
            }
            else if (kind != ValueTypes.String)
            {
                Log.Error($"Unsupported value type: {kind.GetString()}");
            }
        }

        public string Value { get; }

        public bool ValueAsBool { get; }

        public float ValueAsFloat { get; }

        public long ValueAsLong { get; }
    }

    /// <summary>A setting whose last value from the server stays on this device.</summary>
    private sealed record SettingData(ClientSettingsGroupTypes GroupType, ClientSettingsTypes SettingType, ValueTypes ValueType)
    {
        public string Key { get; } = GroupType.GetString() + SettingType.GetString();
    }
}
