namespace Corvane;

/// <summary>An action that the player pays for. It may ask a question.</summary>
public class DefaultTaleActionData : TaleActionData
{
    /// <summary>Of the tale's cost item.</summary>
    public int costAmount;

    /// <summary>A building that must stand.</summary>
    public SceneId needCitySlot;

    public int needCitySlotLevel;

    /// <summary>Must be open; 0 for none.</summary>
    public int needDistrict;

    public bool choiceEnabled;
    public ChoiceData? choiceData;

    /// <summary>The question.</summary>
    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey mainBubble = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey yesAnswer = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey cancelAnswer = new();

    /// <summary>On the button that says yes.</summary>
    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey yesButton = new();

    /// <summary>On the button that says no.</summary>
    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey cancelButton = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey answerTop = new();

    public Duration waitAfterAnswerTop = Duration.Seconds(3);

    [KeyGeneration("[rootType].[rootName].X[fileid].[fieldName]")]
    public Lkey answerBottom = new();

    public Duration waitAfterAnswerBottom = Duration.Seconds(3);

    public ItemStack Cost => ItemStack.SpecialItem(owner.costItem!, costAmount);

    /// <summary>It gives as much as it costs.</summary>
    public override int RewardAmount => Cost.amount;

    /// <summary>Comes on top for a yes.</summary>
    public ItemStack ChoiceReward => ItemStack.SpecialItem(owner.rewardItem!, choiceData?.rewardAmount ?? 0);

    public override bool HasRequirement => needDistrict >= 1 || needCitySlot != SceneId.None;

    public override Requirement? GetRequirement() =>
        Requirement.CityBuildingLevel(needCitySlot, needCitySlotLevel)
        + Requirement.DistrictWithSlot(needCitySlot)
        + Requirement.District(needDistrict);

    /// <summary>What a yes costs and brings.</summary>
    public class ChoiceData
    {
        public ItemStack[] cost = [];

        /// <summary>Of the tale's reward item, on top.</summary>
        public int rewardAmount;

        public ScenarioData? yesScenario;
        public ScenarioData? cancelScenario;

        /// <summary>Who asks.</summary>
        public CharacterData? character;

        /// <summary>Given at once.</summary>
        public ItemStack[] reward = [];
    }
}
