namespace Corvane.Bake.Records.Rules;

/// <summary>What players meet has a name, and people have something to say.</summary>
static class TextRules
{
    /// <summary>Besides goods and buildings, which are checked for their names when they are loaded.</summary>
    static readonly Type[] Named =
    [
        typeof(CharacterData), typeof(DropTable), typeof(HydroplaneIslandData), typeof(CitySlotSkinData), typeof(CityDistrictData),
        typeof(QuestBaseData), typeof(BankPackageData), typeof(ShopPageData), typeof(AvatarData), typeof(ProductionToolData),
    ];

    public static void Check(Design design)
    {
        foreach (var record in design.All<GameItem>().Where(record => Array.Exists(Named, type => type.IsInstanceOfType(record))))
            Expect(record.caption, record, "name");
        foreach (var good in design.All<ItemData>())
            Expect(good.description, good, "description");
        foreach (var building in design.All<CityBuildingSlotData>())
            Expect(building.unlockDesc, building, "text for its opening");
        foreach (var building in design.All<BuildingData>().Where(building => building.unlockCharacter is not null))
            Expect(building.unlockDesc, building, "text for its opening");
        foreach (var person in design.All<CharacterData>())
        {
            Expect(person.orderMessage, person, "text for orders");
            design.Expect(!person.availableInBureau || person.bureauMessages.Count > 0, person, "they have nothing to say in the bureau");
        }
        foreach (var scene in design.All<ScenarioData>())
            foreach (var step in scene.elements.OfType<ShowMessageStepData>())
                Expect(step.message, scene, $"text for step {(int)step.fileId}");

        void Expect(Lkey text, GameItem record, string what) => design.Expect(!text.EmptyKey, record, $"there is no {what} in texts.json");
    }
}
