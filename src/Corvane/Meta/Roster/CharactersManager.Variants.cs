using System.Globalization;
using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>In which dress each driver is shown. The choice stays on this device.</summary>
public sealed partial class CharactersManager
{
    private const string CharacterVariantsToDisplaySaveKey = "character_variants_to_display";
    private const char CharacterVariantsToDisplayElementSeparator = '|';
    private const char CharacterVariantsToDisplayKeyValueSeparator = ',';

    private Dictionary<Characters, Characters> m_characterVariantsToDisplay = [];

    /// <summary>The variant that is shown for a driver: itself, unless another one was chosen.</summary>
    public Characters GetVariantToDisplay(Characters character) => m_characterVariantsToDisplay.GetValueOrDefault(character, character);

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_characterVariantsToDisplay = CharacterDefinition.GetAll().Where(driver => !driver.IsCharacterVariant).ToDictionary(driver => driver.CharacterID, driver => driver.CharacterID);
        foreach (string pair in properties.AsString(CharacterVariantsToDisplaySaveKey).Split(CharacterVariantsToDisplayElementSeparator))
        {
            if (pair.Split(CharacterVariantsToDisplayKeyValueSeparator) is [var driver, var variant]
                && int.TryParse(driver, CultureInfo.InvariantCulture, out int driverId) && int.TryParse(variant, CultureInfo.InvariantCulture, out int variantId)
                && DoVariantBasesMatch((Characters)driverId, (Characters)variantId))
            {
                m_characterVariantsToDisplay[(Characters)driverId] = (Characters)variantId;
            }
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(CharacterVariantsToDisplaySaveKey, string.Join(
        CharacterVariantsToDisplayElementSeparator,
        m_characterVariantsToDisplay.Select(shown => string.Create(CultureInfo.InvariantCulture, $"{(int)shown.Key}{CharacterVariantsToDisplayKeyValueSeparator}{(int)shown.Value}"))));
}
