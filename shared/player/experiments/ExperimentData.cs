namespace Corvane;

/// <summary>An A/B test: its groups, and settings that operators can change.</summary>
/// <remarks>An experiment can't have variants itself, because choosing a variant requires the player's experiments.</remarks>
[HideVariant]
public class ExperimentData : GameItemBase, IGlobalData<ExperimentGlobalData>
{
    public string[] groupNames = ["control", "test"];

    public Global<ExperimentGlobalData> global = new();

    /// <summary>The settings that operators have stored, or the default ones.</summary>
    public ExperimentGlobalData Data => global.GetData(itemId)!;

    public Guid BucketGuid => itemId.ToGuid();
    public IGlobal Global => global;
    public bool ShowInAdminMenu => true;

    /// <summary>Whether the experiment is running, so that its variants apply.</summary>
    public bool enabled => Data.IsEnable;

    /// <summary>Whether the current player may join the experiment, provided that it is <see cref="enabled"/>.</summary>
    public bool active => Data.IsActive;

    public int groups => groupNames.Length;
}
