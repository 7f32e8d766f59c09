namespace Corvane.Bake.Records.Rules;

/// <summary>What players meet has a name, and people have something to say.</summary>
static class TextRules
{
    public static void Check(Design design)
    {
        Named<CharacterData>(); Named<DropTable>(); Named<HydroplaneIslandData>(); Named<CitySlotSkinData>(); Named<CityDistrictData>();
        Named<QuestBaseData>(); Named<BankPackageData>(); Named<ShopPageData>(); Named<AvatarData>(); Named<ProductionToolData>();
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

        void Named<T>() where T : GameItem
        {
            foreach (var record in design.All<T>()) Expect(record.caption, record, "name");
        }
        void Expect(Lkey text, GameItem record, string what) => design.Expect(!text.EmptyKey, record, $"there is no {what} in texts.json");
    }
}
