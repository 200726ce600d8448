using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class LanguageTests : IDisposable
{
    private readonly System.Globalization.CultureInfo m_culture = System.Globalization.CultureInfo.CurrentCulture;

    public void Dispose() => System.Globalization.CultureInfo.CurrentCulture = m_culture;

    [Fact]
    public void A_chosen_language_replaces_all_texts_and_the_way_of_writing_numbers()
    {
        using var host = new GameHost();
        App.Game.Load();
        Strings go = StringTable.GetStringID("LABEL_COUNTDOWN_GO");
        Assert.Equal(["English", "Deutsch", "العربية"], StringTable.GetSupportedLanguages().Select(language => language.LocalisedName));
        int changes = 0;
        StringTable.StringsTableHandlers += () => changes++;
        Language.OverrideLanguage(Languages.German);
        Assert.Equal(("Los!", "1,5", 1, true), (StringTable.GetString(go), 1.5.ToString(System.Globalization.CultureInfo.CurrentCulture), changes, Language.IsLanguageOverriden()));

        // The game ships without that one: the texts on show stay.
        Language.OverrideLanguage(Languages.Klingon);
        Assert.Equal("Los!", StringTable.GetString(go));
    }
}
