namespace Corvane;

/// <summary>An action of a tale for which the player pays with items. It can include a question with the answers yes and no.</summary>
public class DefaultTaleActionData : TaleActionData
{
    /// <summary>The pattern for the keys of the action's texts.</summary>
    const string TextKey = "[rootType].[rootName].X[fileid].[fieldName]";

    /// <summary>The price of the action, as a number of <see cref="TaleData.costItem"/> units.</summary>
    public int costAmount;

    /// <summary>The lot of a building that the player must have first, or None.</summary>
    public SceneId needCitySlot;

    /// <summary>The minimum level of the building on <see cref="needCitySlot"/>. With 0, only the district of the lot must be unlocked.</summary>
    public int needCitySlotLevel;

    /// <summary>The index of a district that must be unlocked first, or 0 for none.</summary>
    public int needDistrict;

    /// <summary>Whether the player must answer a question to finish the action. If not, <see cref="choiceData"/> and the following texts aren't used.</summary>
    public bool choiceEnabled;
    public ChoiceData? choiceData;

    /// <summary>The question that the player answers with yes or no.</summary>
    [KeyGeneration(TextKey)]
    public Lkey mainBubble = new();

    /// <summary>The description of the answer yes, above its button.</summary>
    [KeyGeneration(TextKey)]
    public Lkey yesAnswer = new();

    /// <summary>The description of the answer no, above its button.</summary>
    [KeyGeneration(TextKey)]
    public Lkey cancelAnswer = new();

    /// <summary>The label of the button for the answer yes.</summary>
    [KeyGeneration(TextKey)]
    public Lkey yesButton = new();

    /// <summary>The label of the button for the answer no.</summary>
    [KeyGeneration(TextKey)]
    public Lkey cancelButton = new();

    /// <summary>What the character says after the player has answered yes. <see cref="answerBottom"/> follows after a while or a click.</summary>
    [KeyGeneration(TextKey)]
    public Lkey answerTop = new();

    public Duration waitAfterAnswerTop = Duration.Seconds(3);

    /// <summary>The second text that the character says after the player has answered yes. The screen closes after a while or a click.</summary>
    [KeyGeneration(TextKey)]
    public Lkey answerBottom = new();

    public Duration waitAfterAnswerBottom = Duration.Seconds(3);

    public ItemStack Cost => ItemStack.SpecialItem(owner.costItem!, costAmount);

    /// <summary>The number of reward items that the action gives. It equals the number of items that the action costs.</summary>
    public override int RewardAmount => Cost.amount;

    /// <summary>The additional reward items for answering yes.</summary>
    public ItemStack ChoiceReward => ItemStack.SpecialItem(owner.rewardItem!, choiceData?.rewardAmount ?? 0);

    public override bool HasRequirement => needDistrict >= 1 || needCitySlot != SceneId.None;

    public override Requirement? GetRequirement() =>
        Requirement.CityBuildingLevel(needCitySlot, needCitySlotLevel)
        + Requirement.DistrictWithSlot(needCitySlot)
        + Requirement.District(needDistrict);

    /// <summary>The question of an action: the character who asks it, and the cost and rewards of answering yes.</summary>
    public class ChoiceData
    {
        public ItemStack[] cost = [];

        /// <summary>The number of additional <see cref="TaleData.rewardItem"/> units that the player gets for answering yes.</summary>
        public int rewardAmount;

        /// <summary>The scenario that plays after the player has answered yes.</summary>
        public ScenarioData? yesScenario;

        /// <summary>The scenario that plays after the player has answered no.</summary>
        public ScenarioData? cancelScenario;

        /// <summary>The character who asks the question.</summary>
        public CharacterData? character;

        /// <summary>The rewards that the player receives immediately after answering yes.</summary>
        public ItemStack[] reward = [];
    }
}
