/*
 * Walks through the design's records type by type and hands each required text, with the record it
 * belongs to, to design.ExpectText. Conditions that aren't a single text, such as a list that must
 * not be empty, go to design.Expect. No check uses the result of another.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can choose every language, that everything they see has a name, and that orders, quests and scenarios have texts.</summary>
static class TextRules
{
    /// <summary>
    /// Check tests with IsInstanceOfType, so an entry also covers derived types, and IPurchasable
    /// covers the classes that implement it. Only GameItem records are searched, so an entry that
    /// no GameItem matches has no effect.
    /// </summary>
    static readonly Type[] Named =
    [
        typeof(ItemData), typeof(CountedItemData), typeof(EventCostItem), typeof(ProductionToolData), typeof(DropTable), typeof(EntityData),
        typeof(CitySlotData), typeof(CitySlotSkinData), typeof(CityDistrictData), typeof(HydroplaneIslandData), typeof(CharacterData),
        typeof(QuestBaseData), typeof(IPurchasable), typeof(ShopPageData), typeof(AvatarData),
    ];

    public static void Check(Design design)
    {
        foreach (var locale in design.Locales)
            design.Expect(design.Settings.locales.Contains(locale), design.Settings, $"locales must contain {locale.isoCode}, or players can't choose it");
        // Exists stops at the first match, so a record that fits several types is still checked
        // once.
        foreach (var record in design.All<GameItem>().Where(record => Array.Exists(Named, type => type.IsInstanceOfType(record))))
            design.ExpectText(record.caption, record, "name");
        foreach (var good in design.All<ItemData>())
            design.ExpectText(good.description, good, "description");
        foreach (var building in design.All<CityBuildingSlotData>())
            design.ExpectText(building.unlockDesc, building, "text for the moment when it is unlocked");
        foreach (var building in design.All<BuildingData>().Where(building => building.unlockCharacter is not null))
            design.ExpectText(building.unlockDesc, building, "text for the moment when it is unlocked");
        foreach (var person in design.All<CharacterData>())
        {
            design.Expect(person.orderMessages.Count > 0, person, "this character has no texts for orders");
            // Characters who aren't available in the bureau pass without bureau texts.
            design.Expect(!person.availableInBureau || person.bureauMessages.Count > 0, person, "this character has no texts for the bureau");
        }
        foreach (var quest in design.All<ScenarioQuestData>().Where(quest => !quest.isGeneric))
            design.ExpectText(quest.finishText, quest, "text for its completion");
        // The error is attached to the whole scenario, so fileId has to tell which step lacks its
        // text.
        foreach (var scene in design.All<ScenarioData>())
            foreach (var step in scene.elements.OfType<ShowMessageStepData>())
                design.ExpectText(step.message, scene, $"text for step {(int)step.fileId}");
    }
}
