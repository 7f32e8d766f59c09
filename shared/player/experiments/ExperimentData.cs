namespace Corvane;

/// <summary>An A/B test: its groups, and the switches that say whom it concerns.</summary>
/// <remarks>It must have no variants itself: to find one, the game would have to know the player's experiments already.</remarks>
[HideVariant]
public class ExperimentData : GameItemBase, IGlobalData<ExperimentGlobalData>
{
    public string[] groupNames = ["control", "test"];

    public Global<ExperimentGlobalData> global = new();

    /// <summary>The switches as operators set them.</summary>
    public ExperimentGlobalData Data => global.GetData(itemId)!;

    public Guid BucketGuid => itemId.ToGuid();
    public IGlobal Global => global;
    public bool ShowInAdminMenu => true;

    /// <summary>Its variants apply.</summary>
    public bool enabled => Data.IsEnable;

    /// <summary>The current player may join a group.</summary>
    public bool active => Data.IsActive;

    public int groups => groupNames.Length;
}
