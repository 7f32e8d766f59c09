/*
 * Checks quests, chapters and scenarios against the levels and places that they depend on, and
 * passes each result to the design's Expect. Check first makes sure that quests are listed and
 * their steps possible, then adds up story points chapter by chapter, and finally looks at
 * lanterns and messages. IsPossible and BuildingLevel turn a quest step into a player level, while
 * IsAfter follows the parents of scenario steps.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can complete all quests and chapters, and that no two characters speak at the same time.</summary>
static class StoryRules
{
    /// <summary>If a quest asks for several buildings, all of them must become available within this number of player levels after its start.</summary>
    const int LevelsForAllBuildings = 4;

    public static void Check(Design design)
    {
        var quests = design.One<QuestsData>();
        // The quests of seasons and events are listed elsewhere.
        foreach (var quest in design.All<QuestBaseData>().Where(quest => quest is not (LongTermQuestData or SeasonPassDailyQuestData)))
            design.Expect(quests.quests.Contains(quest) || quests.genCityBuildingQuest == quest, quest,
                "no list contains this quest, so players would never get it");
        foreach (var quest in quests.quests.OfType<StoryQuestData>())
            foreach (var step in quest.elements)
                design.Expect(IsPossible(design, step, quest.minlevel), quest, $"it asks for something that isn't available at level {quest.minlevel}");

        var story = design.One<StoriesData>();
        // A running total, so chapters must be listed in the order of play. If quests without a
        // requirement give 5 points and those that require the first opening give 10, the first
        // chapter may need 15 at most. Quests other than StoryQuestData have no needQuest and
        // count from the start.
        int points = Points(null);
        foreach (var chapter in story.chapters)
        {
            points += Points(chapter.opening);
            design.Expect(points >= chapter.storyPointsToComplete, story,
                $"players can't complete {chapter.opening?.name}: it needs {chapter.storyPointsToComplete} story points, but all quests until then give only {points}");
        }

        // Positions are compared exactly, so the chapter, the land and the scenario must contain
        // the same numbers. The land stores no height, so only X and Z are compared with it.
        var lanterns = design.One<LandData>().plants.Where(group => group.model == "lantern").SelectMany(group => group.at).ToArray();
        foreach (var chapter in story.chapters.Where(chapter => chapter.lantern != default))
            design.Expect(
                lanterns.Contains(new(chapter.lantern.X, chapter.lantern.Z))
                    && chapter.finishScenario?.elements.OfType<SpawnPrefabStepData>().Any(step => step.positions.Contains(chapter.lantern)) == true,
                story, $"the lantern of {chapter.opening?.name} must be at a lantern of the land, and finishScenario must light it there");

        foreach (var scene in design.All<ScenarioData>())
        {
            // Two messages can't coincide if one step comes after the other, in whichever
            // direction. TakeWhile stops at the step itself, so each pair is examined once.
            ScenarioStepData[] said = [.. scene.elements.Where(step => step is ShowSceneMessageStepData or ShowMessageStepData)];
            foreach (var step in said)
                foreach (var other in said.TakeWhile(other => other != step))
                    design.Expect(IsAfter(step, other) || IsAfter(other, step), scene,
                        $"steps {other.fileId} and {step.fileId} may show messages at the same time, which would end the scenario");
        }

        // Returns the story points of all quests that require the given quest. Null stands for the quests that require no other.
        int Points(QuestBaseData? opening) => quests.quests.Where(quest => (quest as StoryQuestData)?.needQuest == opening)
            .SelectMany(quest => quest.awards).Where(award => award.IsCurrency(CurrencyType.StoryPoints)).Sum(award => award.amount);
    }

    /// <summary>
    /// Searches all ancestors, not just the direct parents. The parents must not form a circle, or
    /// the search might not end.
    /// </summary>
    static bool IsAfter(ScenarioStepData step, ScenarioStepData earlier) => step.Parents.Any(parent => parent == earlier || IsAfter(parent, earlier));

    /// <summary>
    /// The level is that at which the quest begins. Quests for several buildings get some leeway:
    /// one from level 10 accepts buildings up to level 14. Steps of other kinds pass, as do those
    /// for city buildings whose citySlot is None.
    /// </summary>
    static bool IsPossible(Design design, QuestStep step, int level) => step switch
    {
        CollectRecipeStep collect => collect.anyItem.All(item => design.Goods[item] <= level),
        HaveCityBuildingsStep { citySlot: var sceneId } build when sceneId != SceneId.None => BuildingLevel(design, sceneId, build.requiredLevel) <= level,
        HaveAllCityBuildingsStep build => build.slots.All(slot => BuildingLevel(design, slot.sceneId, build.requiredLevel) <= level + LevelsForAllBuildings),
        UnlockDistrictStep unlock => design.One<CityData>().districts[unlock.district].item!.prerequisites.level <= level,
        _ => true,
    };

    /// <summary>
    /// Both the lot and the wanted building level must be unlocked, so the higher requirement
    /// decides: 7 for the lot and 12 for the building level give 12. Building levels count from 1,
    /// so a wanted level of 0 or beyond the last one throws.
    /// </summary>
    static int BuildingLevel(Design design, SceneId id, int wanted)
    {
        var lot = design.All<CityBuildingInstanceData>().Single(lot => lot.sceneId == id);
        return Math.Max(lot.requiredLevel, TownGrowth.Slot(lot).levels[wanted - 1].requiredLevel);
    }
}
