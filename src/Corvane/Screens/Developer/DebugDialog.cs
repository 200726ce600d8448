using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Screens.Profile;
using Corvane.Screens.Seasons;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Developer;

/// <summary>For developers: pages that are hard to come by, and values to play with.</summary>
public sealed class DebugDialog : GuiPageContent
{
    private const int SampleTrophies = 1234, MostLaps = 9;

    private readonly DebugFloatValueView m_speed = null!;
    private readonly DebugIntValueView m_laps = null!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        PracticeRaceChoice practice = ProcessManager.GetSystem<PracticeRaceChoice>()!;
        m_speed.SetUp("Speed of the game", () => TimeScaler.System, static speed => TimeScaler.System = speed, 0.25f, 4, 0.25f);
        m_laps.SetUp("Laps of practice", () => practice.Laps, laps => practice.Laps = laps, 1, MostLaps, 1);
    }

    /// <summary>Shows how a question with two answers looks, or one with a single answer.</summary>
    public void Action_Ask(bool hasTwoAnswers) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString(hasTwoAnswers ? "LABEL_ACTION_SETTINGS_GOOGLE" : "TITLE_ARE_YOU_SURE"),
        m_informationLabel = hasTwoAnswers ? StringTable.GetString("LABEL_GOOGLE_INFO") : "",
        m_positiveButtonLabel = StringTable.GetString(hasTwoAnswers ? "BUTTON_OK" : "BUTTON_YES"),
        m_negativeButtonLabel = hasTwoAnswers ? StringTable.GetString("BUTTON_NOT_NOW") : "",
    });

    /// <summary>Shows how trophies become prestige, with trophies that nobody has.</summary>
    public void Action_OpenPrestige()
    {
        ParentPage.Close();
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.season_rewards_retrieval_hubpage, new SeasonRewardPageParameters(SampleTrophies));
    }

    /// <summary>Lets a place be chosen, and says which it was.</summary>
    public void Action_ChoosePlace() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.location, new LocationSelectionDialogParameters(
        static place => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(LocationDefinition.Get(place)!.Name, pushMessageToFront: true)));

    /// <summary>Shows the lobby that a race server can have of its own.</summary>
    public void Action_OpenLobby()
    {
        ParentPage.Close();
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_lobby);
    }

    public void Action_OpenRequests() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.debug_requests);

    /// <summary>Keeps the save under a name, to come back to it later or on another machine.</summary>
    public void Action_KeepSave() => AskForCopy(static (copies, name) =>
    {
        QXPropertyStore.SaveImmediate();
        return copies.SaveGameData(name, ProcessManager.GetSystem<QXPropertyStore>()!.Export()) is null ? "The save could not be kept" : $"Kept as {name}";
    });

    /// <summary>Begins anew with a save that was kept. Where several machines have one of the name, the newest takes their place.</summary>
    public void Action_TakeSave() => AskForCopy(static (copies, name) =>
    {
        if (copies.FetchSavedGames().FirstOrDefault(game => game.Name == name) is not { } newest || copies.LoadGameData(newest) is not { } data)
        {
            return $"There is: {string.Join(", ", copies.FetchSavedGames().Select(game => game.Name).Distinct().DefaultIfEmpty("nothing"))}";
        }
        if (!ProcessManager.GetSystem<QXPropertyStore>()!.Import(data))
        {
            return $"{name} cannot be read";
        }
        if (copies.GetConflictingSavedGames(name) is { Count: > 1 } several)
        {
            copies.ResolveConflictingSavedGames(data, several);
        }
        AppFlow.Instance!.ReloadApp();
        return $"Kept by {newest.DeviceName}, {newest.ModificationDate.ToLocalTime():g}";
    });

    /// <summary>Looks a player up by the number of the account.</summary>
    public void Action_FindAccount() =>
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.debug_device_account_id, new DebugDialogDeviceAccountParameters("Account", PlayerUtilities.ViewProfile));

    private static void AskForCopy(Func<GameCenterSaveGame, string, string> act)
    {
        if (ProcessManager.GetSystemSafe<GameCenterSaveGame>() is not { IsAvailable: true } copies)
        {
            Tell("Copies need a folder: start the game with cloud=FOLDER");
            return;
        }
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.debug_device_account_id, new DebugDialogDeviceAccountParameters("Name of the copy", name => Tell(act(copies, name))));
    }

    private static void Tell(string message) => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(message, pushMessageToFront: true);
}
