/*
 * Runs subscribed objects once per engine step, with the step's time multiplied by the speed of
 * their category. Speeds come from a stack of settings under one key, which Multiply folds into a
 * single setting. Each engine callback goes to Tick, which reads that setting, passes the engine's
 * speed to TimeScaler and lets the Line for that kind of step run its categories in configured
 * order. Awake has to come first, as it loads the categories and sets the base value. The game
 * speed is one more setting on the stack, changed in place and applied again under its handle.
 */
namespace Quillon;

/// <summary>
/// Lets each category of time run at a speed of its own: that of all settings in force, multiplied. The speed of the engine's category goes to
/// <see cref="TimeScaler"/>, which alone writes the engine's clock, so that a pause of the game holds.
/// </summary>
public sealed class TimeManager : Component, ISystem
{
    /// <summary>The engine is never set slower than this by accident.</summary>
    private const float TimeScaleMinDelta = 0.001f;
    /// <summary>
    /// The base value and the overrides share this key; a setting under another one would not be
    /// multiplied in.
    /// </summary>
    private const int SettingId = 0;

    private readonly List<TimeCategoryObject> m_gameSpeedTimeCategories = [];
    private readonly float m_gameSpeedMin = 0.2f;
    private readonly float m_gameSpeedMax = 1;
    private readonly StackableData m_timeSettings = new();
    /// <summary>
    /// Only these three kinds of step can be subscribed to; Subscribe and Unsubscribe pass over any
    /// other.
    /// </summary>
    private readonly Dictionary<UpdateOn, Line> m_lines = new() { [UpdateOn.FixedStepUpdate] = new(), [UpdateOn.LateFrameUpdate] = new(), [UpdateOn.Update] = new() };
    private TimeCategoryConfiguration m_timeCategoryConfiguration = null!;
    /// <summary>
    /// Kept with its handle, so that a new speed replaces the old one on the stack and does not
    /// multiply with it.
    /// </summary>
    private TimeSetting? m_gameSpeedSetting;
    private StackableDataHandle? m_gameSpeedOverrideHandle;
    private float m_overrideSpeed;
    /// <summary>
    /// Null means that the engine's category decides.
    /// </summary>
    private float? m_engineTimescaleOverride;

    public float GameSpeedMin => m_gameSpeedMin;

    public float GameSpeedMax => m_gameSpeedMax;

    /// <summary>Whether the speed that was asked for counts, and not the highest one.</summary>
    public bool GameSpeedApplied { get; set; } = true;

    public bool EngineTimescaleOverride => m_engineTimescaleOverride is not null;

    private TimeSetting Combined => m_timeSettings.TryGet(SettingId, out TimeSetting? setting) ? setting! : TimeSetting.GetDefault();

    /// <summary>Lets something run in a category. One that joins while its category runs begins with the next step.</summary>
    public void Subscribe(ITimeScaled tickedObject, TimeCategoryObject category, UpdateOn updateOn = UpdateOn.Update)
    {
        if (m_lines.TryGetValue(updateOn, out Line? line))
        {
            line.Add(tickedObject, category);
        }
    }

    /// <summary>
    /// Needs the category and the kind of step used to subscribe; with others nothing is removed.
    /// </summary>
    public void Unsubscribe(ITimeScaled tickedObject, TimeCategoryObject category, UpdateOn updateOn = UpdateOn.Update)
    {
        if (m_lines.TryGetValue(updateOn, out Line? line))
        {
            line.Remove(tickedObject, category);
        }
    }

    /// <summary>
    /// The category has to be in the combined setting, otherwise the lookup throws, whereas Tick
    /// takes 1 for a missing one.
    /// </summary>
    public float GetTimescale(TimeCategoryObject category) => Combined.OverrideDictionaryLookup[category];

    public float GetDeltaTime(TimeCategoryObject category) => Engine.Time.Delta * GetTimescale(category);

    public float GetFixedDeltaTime(TimeCategoryObject category) => Engine.Time.FixedStep * GetTimescale(category);

    /// <summary>All that has passed of a category in which something runs.</summary>
    public float GetTotalTime(TimeCategoryObject category) => m_lines[UpdateOn.Update].Totals.GetValueOrDefault(category);

    public float GetTotalFixedTime(TimeCategoryObject category) => m_lines[UpdateOn.FixedStepUpdate].Totals.GetValueOrDefault(category);

    /// <summary>Puts a setting over those in force, until it is removed.</summary>
    public StackableDataHandle ApplyTimeSetting(TimeSetting setting) => m_timeSettings.AddOverride(SettingId, setting);

    /// <summary>Makes the changes in a setting count.</summary>
    public void UpdateTimeSetting(StackableDataHandle? handle, TimeSetting setting)
    {
        if (handle is not null)
        {
            m_timeSettings.AddOverride(handle, SettingId, setting);
        }
    }

    public void RemoveTimeSetting(StackableDataHandle? handle)
    {
        if (handle is not null)
        {
            m_timeSettings.RemoveOverrides(handle);
        }
    }

    /// <summary>
    /// Has to run before UpdateGameSpeedOverride has any effect. The setting starts with 1
    /// everywhere, so it changes no speed yet.
    /// </summary>
    public void InitialiseGameSpeedOverride() => m_gameSpeedOverrideHandle = ApplyTimeSetting(m_gameSpeedSetting = TimeSetting.GetDefault());

    public void UpdateGameSpeedOverride(float overrideSpeed)
    {
        m_overrideSpeed = overrideSpeed;
        UpdateGameSpeedOverride();
    }

    /// <summary>
    /// Call this after a change of GameSpeedApplied, which does not reach the stack by itself; the
    /// speed last asked for is remembered.
    /// </summary>
    public void UpdateGameSpeedOverride()
    {
        if (m_gameSpeedSetting is { } setting)
        {
            m_gameSpeedTimeCategories.ForEach(category => setting.SetCategory(category, GameSpeedApplied ? m_overrideSpeed : m_gameSpeedMax));
            UpdateTimeSetting(m_gameSpeedOverrideHandle, setting);
        }
    }

    /// <summary>Sets the speed of the engine itself, whatever its category says. One near 0 needs to be meant.</summary>
    public void OverrideEngineTimescale(float timescale, bool debugOverride = false) =>
        m_engineTimescaleOverride = timescale < TimeScaleMinDelta && !debugOverride ? m_engineTimescaleOverride : timescale;

    /// <summary>
    /// The engine's clock follows at the next Tick, which is where the speed is passed on.
    /// </summary>
    public void ClearEngineTimescaleOverride() => m_engineTimescaleOverride = null;

    /// <summary>How fast the engine's clock runs, whoever has set it.</summary>
    public static float GetEngineTimescale() => Engine.Time.Scale;

    /// <summary>Begins to count anew, with all categories at their usual speed until the settings in force change.</summary>
    public void Reset()
    {
        TimeSetting combined = Combined;
        foreach (TimeCategoryObject category in m_timeCategoryConfiguration.PrioritisedCategories)
        {
            // Writes into the combined result only; the overrides stay on the stack and their
            // handles remain usable.
            combined.SetCategory(category, TimeSetting.DefaultTimescale);
        }
        foreach (Line line in m_lines.Values)
        {
            line.Totals.Clear();
        }
    }

    protected override void Awake()
    {
        m_timeCategoryConfiguration = SystemConfiguration.GetConfig<TimeCategoryConfiguration>();
        // The operation is registered before the base value that asks for multiplication. The
        // manager registers itself last, so that whoever finds it meets one that is set up.
        StackableData.RegisterTypeOperations<TimeSetting>(multiply: Multiply);
        m_timeSettings.SetBaseValue(SettingId, TimeSetting.GetDefault(), RetrievalOperation.Multiply);
        ProcessManager.RegisterSystem(this);
    }

    protected override void OnDestroy()
    {
        // With no more ticks, the last speed would otherwise stay in TimeScaler.
        TimeScaler.System = 1;
        ProcessManager.UnregisterSystem(this);
    }

    protected override void FixedUpdate() => Tick(UpdateOn.FixedStepUpdate, Engine.Time.FixedStep, static (one, delta) => one.OnFixedStepUpdate(delta));

    protected override void Update() => Tick(UpdateOn.Update, Engine.Time.Delta, static (one, delta) => one.OnUpdate(delta));

    /// <summary>
    /// Takes the unscaled delta, unlike Update, and multiplies it by the category's speed alone.
    /// </summary>
    protected override void LateUpdate() => Tick(UpdateOn.LateFrameUpdate, Engine.Time.UnscaledDelta, static (one, delta) => one.OnLateFrameUpdate(delta));

    private static OperationAction Multiply(TimeSetting value, ref ResultCarrier<TimeSetting> result)
    {
        if (!result.HasValue)
        {
            // The first value is cloned because later ones are multiplied into the result; without
            // the copy they would change a setting that is still on the stack.
            result.SetValue(TimeSetting.Clone(value));
            return OperationAction.Continue;
        }
        foreach ((TimeCategoryObject category, float scale) in value.OverrideDictionaryLookup)
        {
            // Categories that the value does not name keep their speed. Two settings of 0.5 over a
            // base of 1 give 0.25.
            result.Value!.SetCategory(category, scale * result.Value.GetOverrideWithDefault(category, TimeSetting.DefaultTimescale));
        }
        return OperationAction.Continue;
    }

    private void Tick(UpdateOn kind, float delta, Action<ITimeScaled, float> call)
    {
        TimeSetting setting = Combined;
        // Set before anyone runs. An override wins over the category's speed, even if it is 0.
        TimeScaler.System = m_engineTimescaleOverride ?? setting.GetOverrideWithDefault(m_timeCategoryConfiguration.EngineGlobalTime, TimeSetting.DefaultTimescale);
        foreach (TimeCategoryObject category in m_timeCategoryConfiguration.PrioritisedCategories)
        {
            // A delta of 0.02 at speed 0.5 reaches the members as 0.01.
            m_lines[kind].Run(category, delta * setting.GetOverrideWithDefault(category, TimeSetting.DefaultTimescale), call);
        }
    }

    /// <summary>Those who run in one of the steps of a frame.</summary>
    private sealed class Line
    {
        private readonly Dictionary<TimeCategoryObject, List<ITimeScaled>> m_members = [];
        /// <summary>
        /// A copy of the members, so that they may join or leave during the step. It is reused for
        /// each category, so a call must not start another Run of the same line.
        /// </summary>
        private readonly List<ITimeScaled> m_running = [];

        public Dictionary<TimeCategoryObject, float> Totals { get; } = [];

        /// <summary>
        /// Members run in the order in which they joined, once each per category.
        /// </summary>
        public void Add(ITimeScaled member, TimeCategoryObject category)
        {
            if (!m_members.TryGetValue(category, out List<ITimeScaled>? members))
            {
                m_members[category] = members = [];
            }
            if (!members.Contains(member))
            {
                members.Add(member);
            }
        }

        public void Remove(ITimeScaled member, TimeCategoryObject category) => m_members.GetValueOrDefault(category)?.Remove(member);

        public void Run(TimeCategoryObject category, float delta, Action<ITimeScaled, float> call)
        {
            if (!m_members.TryGetValue(category, out List<ITimeScaled>? members))
            {
                return;
            }
            // Added before the calls, so members that ask for the total see this step in it. Once
            // somebody has joined, it goes on growing even if all have left.
            Totals[category] = Totals.GetValueOrDefault(category) + delta;
            m_running.Clear();
            m_running.AddRange(members);
            foreach (ITimeScaled member in m_running)
            {
                // A destroyed object would fail when called, so it is logged and dropped. Those
                // that an earlier member has unsubscribed in this step are passed over.
                if (member is EngineObject gone && !EngineObject.IsAlive(gone))
                {
                    QXOutput.LogError("Timescaled object was deleted without proper unsubscription");
                    members.Remove(member);
                }
                else if (members.Contains(member))
                {
                    // No time means a pause, not a call with 0. When time runs again, OnResume
                    // comes before the first call.
                    SetPaused(member, delta == 0);
                    if (delta != 0)
                    {
                        call(member, delta);
                    }
                }
            }
        }

        private static void SetPaused(ITimeScaled member, bool isPaused)
        {
            if (member.IsPaused == isPaused)
            {
                return;
            }
            // Set before the callback, which therefore sees the new state; a state that stays the
            // same calls nothing.
            member.IsPaused = isPaused;
            if (isPaused)
            {
                member.OnPause();
            }
            else
            {
                member.OnResume();
            }
        }
    }
}
