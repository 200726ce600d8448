using System.Collections;

namespace Quillon;

/// <summary>
/// The game's lasting settings. Their owners take part through handlers: they read their values when the store loads, and write them just before it saves.
/// The static members act on the primary store, the one made last.
/// </summary>
public sealed partial class QXPropertyStore : ISystem
{
    public const string DefaultSaveIdentifier = "";
    public const string DefaultPropertyValue = "";

    private static QXPropertyStore? s_internalInstance;
    private static SaveHandler? s_saveHandlers;
    private static ModifySaveHandler? s_modifySaveHandlers;
    private static ResolveConflictHandler? s_resolveConflictHandlers;
    private static AfterConflictsResolvedHandler? s_afterConflictsResolvedHandlers;
    private static SaveSuccessHandler? s_saveSuccessHandlers;
    private static LoadHandler? s_loadHandlers;

    private readonly int m_clientVersion;
    private readonly IQXSaveMethod m_propertyFileStorage;
    private string m_activeSaveIdentifier = DefaultSaveIdentifier;
    private State m_currentState;
    private Routine? m_delayedSaveRoutine;
    private bool m_delayedCanResolveConflicts;

    /// <param name="key">Files can only be read with the key that they were written with.</param>
    /// <param name="clientVersion">Saves of another version are not read.</param>
    /// <param name="outputFileName">With this the names of the store's files begin.</param>
    public QXPropertyStore(string key, int clientVersion, string outputFileName)
    {
        (m_clientVersion, m_propertyFileStorage) = (clientVersion, new QXSaveMethodEncrypted(key, outputFileName));
        s_internalInstance = this;
    }

    public delegate void SaveHandler(QXPropertyList properties);

    /// <summary>Says whether it changed the list, so that conflicts may need resolving.</summary>
    public delegate bool ModifySaveHandler(QXPropertyList properties, ref bool conflictsResolved);

    public delegate void ResolveConflictHandler(QXPropertyList properties, bool overrideData, ref bool changesApplied);

    public delegate void AfterConflictsResolvedHandler(QXPropertyList properties);

    public delegate void SaveSuccessHandler(QXPropertyList properties);

    public delegate void LoadHandler(QXPropertyList properties, bool isNewFile);

    /// <summary>Which of a save's two files.</summary>
    public enum FileType { Primary, Backup }

    private enum State { None, Loading, Saving, Reset }

    /// <summary>The values of the active save.</summary>
    public QXPropertyList ActiveProperties { get; } = new();

    public bool CanSave => m_currentState == State.None;

    public bool IsLoaded { get; private set; }

    public static int UnencryptedSaveVersion => 2;

    /// <summary>Joins the save: hears what is loaded, now or later, and adds to what is written. Whoever has joined already stays as it is.</summary>
    public static void AddHandlers(LoadHandler load, SaveHandler save)
    {
        if (s_saveHandlers?.GetInvocationList().Contains(save) != true)
        {
            AddSaveHandler(save);
            AddLoadHandler(load);
        }
    }

    public static void RemoveHandlers(LoadHandler load, SaveHandler save)
    {
        RemoveLoadHandler(load);
        RemoveSaveHandler(save);
    }

    public static void AddSaveHandler(SaveHandler handler) => s_saveHandlers += handler;

    public static void RemoveSaveHandler(SaveHandler handler) => s_saveHandlers -= handler;

    public static void AddModifySaveHandler(ModifySaveHandler handler) => s_modifySaveHandlers += handler;

    public static void RemoveModifySaveHandler(ModifySaveHandler handler) => s_modifySaveHandlers -= handler;

    public static void AddResolveConflictHandler(ResolveConflictHandler handler) => s_resolveConflictHandlers += handler;

    public static void RemoveResolveConflictHandler(ResolveConflictHandler handler) => s_resolveConflictHandlers -= handler;

    public static void AddAfterConflictsResolvedHandler(AfterConflictsResolvedHandler handler) => s_afterConflictsResolvedHandlers += handler;

    public static void RemoveAfterConflictsResolvedHandler(AfterConflictsResolvedHandler handler) => s_afterConflictsResolvedHandlers -= handler;

    public static void AddSaveSuccessHandler(SaveSuccessHandler handler) => s_saveSuccessHandlers += handler;

    public static void RemoveSaveSuccessHandler(SaveSuccessHandler handler) => s_saveSuccessHandlers -= handler;

    /// <summary>Hears every load, and, if wanted, the values that are loaded already.</summary>
    public static void AddLoadHandler(LoadHandler handler, bool callIfLoaded = true)
    {
        s_loadHandlers += handler;
        if (callIfLoaded)
        {
            s_internalInstance?.TriggerImmediateLoad(handler);
        }
    }

    public static void RemoveLoadHandler(LoadHandler handler) => s_loadHandlers -= handler;

    public static bool IsThereAnySaveHandler() => s_saveHandlers is not null;

    public static bool IsThereAnyModifySaveHandler() => s_modifySaveHandlers is not null;

    public static bool IsThereAnyResolveConflictHandler() => s_resolveConflictHandlers is not null;

    public static bool IsThereAnySaveSuccessHandler() => s_saveSuccessHandlers is not null;

    public static bool IsThereAnyAfterConflictsResolvedHandler() => s_afterConflictsResolvedHandlers is not null;

    public static bool IsThereAnyLoadHandler() => s_loadHandlers is not null;

    /// <summary>Saves now; false when there is nothing loaded, the store is busy, or the file could not be written.</summary>
    public static bool SaveImmediate(bool canResolveConflicts = false) => s_internalInstance is { IsLoaded: true } store && store.SaveActive(canResolveConflicts);

    public static bool Save(bool canResolveConflicts = false) => SaveImmediate(canResolveConflicts);

    /// <summary>Saves at the end of this frame, once however often it was asked for, in the way that the first caller allowed.</summary>
    public static bool SaveDelayed(bool canResolveConflicts = false)
    {
        if (s_internalInstance is not { IsLoaded: true } store)
        {
            return false;
        }
        if (store.m_delayedSaveRoutine is { IsDone: false })
        {
            return true;
        }
        if (RoutineUtils.IsNull)
        {
            return store.SaveActive(canResolveConflicts);
        }
        store.m_delayedCanResolveConflicts = canResolveConflicts;
        store.m_delayedSaveRoutine = RoutineUtils.RunRoutine(store.SaveAtEndOfFrame());
        return true;
    }

    /// <summary>Loads the active save of the primary store.</summary>
    public static void Load() => s_internalInstance?.LoadFromIdentifier(s_internalInstance.m_activeSaveIdentifier);

    /// <summary>The number under which a property is kept; 0 for no name.</summary>
    public static uint GetCRC(string? value) => QXCRC32.Generate(value, QXCRC32.Case.Lower);

    /// <summary>Tells one handler the values that are loaded already.</summary>
    public void TriggerImmediateLoad(LoadHandler handler)
    {
        if (IsLoaded)
        {
            handler(ActiveProperties, isNewFile: false);
        }
    }

    /// <summary>Tells all owners the values anew, after somebody else has changed them.</summary>
    public void TriggerLoadHandlers()
    {
        if (IsLoaded && CanSave)
        {
            s_loadHandlers.CallEach(handler => handler(ActiveProperties, isNewFile: false));
        }
    }

    public string GetPropertyValue(string key) => ActiveProperties.AsString(key, DefaultPropertyValue);

    public void AddProperty<T>(string key, T value) => ActiveProperties.AddProperty(key, value);

    public bool RemoveProperty(string key) => ActiveProperties.RemoveProperty(key);

    /// <summary>Forgets all values and tells their owners; the files stay as they are.</summary>
    public void Reset()
    {
        if (CanSave)
        {
            m_currentState = State.Reset;
            IsLoaded = false;
            ActiveProperties.Properties.Clear();
            s_loadHandlers.CallEach(handler => handler(ActiveProperties, isNewFile: true));
            m_currentState = State.None;
        }
    }

    /// <summary>Writes a save that still waits, and forgets the store and all handlers.</summary>
    public void Shutdown()
    {
        SaveNowIfDelayed();
        s_internalInstance = null;
        (s_saveHandlers, s_modifySaveHandlers, s_resolveConflictHandlers) = (null, null, null);
        (s_afterConflictsResolvedHandlers, s_saveSuccessHandlers, s_loadHandlers) = (null, null, null);
    }

    private void SaveNowIfDelayed()
    {
        if (m_delayedSaveRoutine is not null)
        {
            RoutineUtils.StopUtilRoutine(ref m_delayedSaveRoutine);
            m_delayedSaveRoutine = null;
            SaveActive(m_delayedCanResolveConflicts);
        }
    }

    private IEnumerator SaveAtEndOfFrame()
    {
        yield return new WaitForEndOfFrame();
        m_delayedSaveRoutine = null;
        SaveActive(m_delayedCanResolveConflicts);
    }

    private bool SaveActive(bool canResolveConflicts)
    {
        if (!CanSave)
        {
            return false;
        }
        m_currentState = State.Saving;
        bool isSettled, isWritten;
        try
        {
            s_saveHandlers.CallEach(handler => handler(ActiveProperties));
            isSettled = ResolveConflicts(canResolveConflicts);
            s_afterConflictsResolvedHandlers.CallEach(handler => handler(ActiveProperties));
            isWritten = SavePropertyData(m_activeSaveIdentifier, ActiveProperties);
        }
        finally
        {
            m_currentState = State.None;
        }
        if (!isWritten || !isSettled)
        {
            return false;
        }
        s_saveSuccessHandlers.CallEach(handler => handler(ActiveProperties));
        return true;
    }

    /// <summary>Lets a second copy of the values, kept elsewhere, change them first; false when the two could not be brought together.</summary>
    private bool ResolveConflicts(bool canResolveConflicts)
    {
        bool isModified = false, conflictsResolved = false, changesApplied = false;
        if (canResolveConflicts)
        {
            s_modifySaveHandlers.CallEach(handler => isModified = handler(ActiveProperties, ref conflictsResolved));
        }
        if (!isModified || s_resolveConflictHandlers is null)
        {
            return true;
        }
        s_resolveConflictHandlers.CallEach(handler => handler(ActiveProperties, conflictsResolved, ref changesApplied));
        return conflictsResolved || changesApplied;
    }
}
