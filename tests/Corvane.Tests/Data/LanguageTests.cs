using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class LanguageTests : IDisposable
{
    private readonly System.Globalization.CultureInfo m_culture = System.Globalization.CultureInfo.CurrentCulture;

    public void Dispose() => System.Globalization.CultureInfo.CurrentCulture = m_culture;

    [Fact]
    public void There_are_texts_and_languages_before_any_login()
    {
        StringTable.Received = null;
        using var host = new GameHost();
        App.Game.Start();
        Assert.Equal(("Go!", 3), (StringTable.GetString("LABEL_COUNTDOWN_GO"), StringTable.GetSupportedLanguages().Count));
    }

    [Fact]
    public void A_server_that_is_older_leaves_the_game_the_texts_that_it_does_not_know()
    {
        using var host = new GameHost();
        App.Game.Start();
        StringTable.Received = new ClientDataApi.LocalisationDefinitions { StringTable = new ClientDataApi.StringTable { Strings = [new ClientDataApi.LocalisedString { Id = "LABEL_COUNTDOWN_GO", Content = "Off you go!" }] } };
        StringTable.Instance!.Event_OnReceivedLocalisationTable();
        StringTable.Received = null;
        Assert.Equal(("Off you go!", "OK", 3), (StringTable.GetString("LABEL_COUNTDOWN_GO"), StringTable.GetString("BUTTON_OK"), StringTable.GetSupportedLanguages().Count));
    }

    [Fact]
    public void A_chosen_language_replaces_all_texts_and_the_way_of_writing_numbers()
    {
        using var host = new GameHost();
        App.Game.Load(menus: false);
        Strings go = StringTable.GetStringID("LABEL_COUNTDOWN_GO");
        Assert.Equal(["English", "Deutsch", "العربية"], StringTable.GetSupportedLanguages().Select(language => language.LocalisedName));
        int changes = 0;
        StringTable.StringsTableHandlers += () => changes++;
        Language.OverrideLanguage(Languages.German);
        Assert.Equal(("Los!", "1,5", 1, true), (StringTable.GetString(go), 1.5.ToString(System.Globalization.CultureInfo.CurrentCulture), changes, Language.IsLanguageOverriden()));

        Assert.Equal(("1.234.567", "1,2 Mio."), (LanguageUtils.FormatNumber(1234567), LanguageUtils.FormatNumber(1200000, 2, abbreviate: true)));

        // The game ships without that one: English stands in.
        Language.OverrideLanguage(Languages.Klingon);
        Assert.Equal(("Go!", "1.23M", "999.99K"),
            (StringTable.GetString(go), LanguageUtils.FormatNumber(1234567, 2, abbreviate: true), LanguageUtils.FormatNumber(999999, 2, abbreviate: true)));
    }
}
