namespace Corvane;

/// <summary>Something that the player does for a tale. It opens when all actions before it are done.</summary>
public abstract class TaleActionData : TaleNodeData, IHasPrerequisites
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey description = new();

    public Icon icon = new();
    public ScenarioData? finishScenario;

    /// <summary>Given at once, besides the tale's reward item.</summary>
    public ItemStack[] extraReward = [];

    /// <summary>Of the tale's reward item.</summary>
    public abstract int RewardAmount { get; }

    /// <summary>The tale begins with it.</summary>
    public override bool IsRoot => !ParentActions.Any();

    /// <summary>It needs something in the town.</summary>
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
