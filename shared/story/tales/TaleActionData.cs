namespace Corvane;

/// <summary>An action that the player does for a tale. It becomes available when all its parent actions are completed or have expired.</summary>
public abstract class TaleActionData : TaleNodeData, IHasPrerequisites
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey description = new();

    public Icon icon = new();
    public ScenarioData? finishScenario;

    /// <summary>Rewards that the player receives immediately, in addition to the tale's reward items.</summary>
    public ItemStack[] extraReward = [];

    /// <summary>The number of the tale's reward items that the action gives.</summary>
    public abstract int RewardAmount { get; }

    /// <summary>Whether the action is available from the start of the tale.</summary>
    public override bool IsRoot => !ParentActions.Any();

    /// <summary>Whether the action requires a building or a district of the town.</summary>
    public virtual bool HasRequirement => false;

    public override string? editorDescription => description.EmptyKey ? null : description.ToString();

    public ItemStack Reward => ItemStack.SpecialItem(owner.rewardItem!, RewardAmount);

    public IEnumerable<TaleActionData> ParentActions => Parents.OfType<TaleActionData>();
    public IEnumerable<TaleActionData> ChildActions => Childs.OfType<TaleActionData>();

    public virtual Requirement? GetRequirement() => null;

    public override bool Validate(out string? error) =>
        description.EmptyKey ? Fail("No description", out error)
        : icon.IsNull() ? Fail("No icon", out error)
        : base.Validate(out error);
}
