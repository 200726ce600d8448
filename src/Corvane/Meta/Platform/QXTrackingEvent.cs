using System.Collections;
using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>
/// Tells whoever wants to know by which ways players come to the game who has come, and what they reach first. It does so only where there is such a
/// receiver, and as long as the player allows it.
/// </summary>
public sealed class QXTrackingEvent : ISystem
{
    private const string Prefix = "af_";
    private const string CustomerId = Prefix + "customer_user_id";

    /// <summary>Stands where the game has no value.</summary>
    private const string NotImplemented = "not_implemented";

    private static readonly Dictionary<Type, string> s_eventNames = new()
    {
        [Type.InitialLogin] = "login",
        [Type.TutorialStep] = "tutorial_step",
        [Type.TutorialComplete] = "tutorial_completion",
        [Type.LevelAchieved] = "level_achieved",
        [Type.AchievementUnlocked] = "achievement_unlocked",
        [Type.SpendCredits] = "spent_credits",
        [Type.Purchase] = "purchase",
        [Type.ContentLoaded] = "content_loaded",
        [Type.ContentView] = "content_view",
        [Type.RaceComplete] = "race_complete",
        [Type.RecruitInviteSent] = "recruit_invite_sent",
    };

    /// <summary>The values that the receiver knows by another name than the game.</summary>
    private static readonly Dictionary<string, string> s_valueNames = new()
    {
        ["character_upgraded"] = "character",
        ["new_character_level"] = "level",
        ["current_distance"] = "distance",
        ["card_change"] = "change",
        ["card_total"] = "total",
        ["ad_type"] = "content_type",
        ["ad_id"] = "content_id",
        ["ad_list"] = "content_list",
    };

    private readonly Func<Uri?> m_getReceiver;
    private readonly List<JSONHashtable> m_waiting = [];
    private Routine? m_link;

    /// <param name="getReceiver">Where the receiver is; null as long as there is none.</param>
    public QXTrackingEvent(Func<Uri?> getReceiver)
    {
        m_getReceiver = getReceiver;
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => m_link = RoutineUtils.RunRoutine(Link()));
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => RoutineUtils.StopUtilRoutine(ref m_link));
    }

    public enum Type
    {
        InitialLogin, TutorialStep, TutorialComplete, LevelAchieved, AchievementUnlocked, SpendCredits, Purchase, ContentLoaded, ContentView, RaceComplete, RecruitInviteSent,
    }

    private bool IsReady => m_getReceiver() is not null && AccountManager.IsAccountIdValid;

    /// <summary>Tells of something that the player has reached, with whatever belongs to it. It waits until it is known who plays.</summary>
    public void Push(Type type, JSONHashtable? values = null)
    {
        JSONHashtable message = JSONHashtable.Create(), told = JSONHashtable.Create();
        foreach ((string key, IJsonObject? value) in values ?? [])
        {
            if ((value is JSONString text ? text.Value : value is null ? null : JSONSerializer.Encode(value)) is { } written and not NotImplemented)
            {
                told.Add(Prefix + s_valueNames.GetValueOrDefault(key, key), written);
            }
        }
        message.Add("eventName", Prefix + s_eventNames[type]);
        message.Add("eventValue", told);
        if (IsReady)
        {
            Send(message);
        }
        else if (URLManager.HasServer)
        {
            m_waiting.Add(message);
        }
    }

    /// <summary>Tells who plays as soon as there is somebody to tell.</summary>
    private IEnumerator Link()
    {
        for (var wait = new WaitForRealSeconds(1); !IsReady;)
        {
            if (!URLManager.HasServer)
            {
                yield break;
            }
            yield return wait;
        }
        Send(JSONHashtable.Create());
        if (AccountManager.Instance!.NewAccount)
        {
            Push(Type.InitialLogin);
        }
        m_waiting.ForEach(Send);
        m_waiting.Clear();
    }

    private void Send(JSONHashtable message)
    {
        if (ExternalServicesManager.Allows(ExternalService.InstallAttribution))
        {
            message.Add(CustomerId, AccountManager.AccountId.ToString(CultureInfo.InvariantCulture));
            HTTPRequestBehaviour.Post<JSONHashtable>(m_getReceiver()!, message, (_, _) => { });
        }
        message.Release();
    }
}
