/*
 * Keeps the decoration's level, where 0 means not built. Upgrade raises it by one at once, without
 * a waiting time, while BuildInitial sets it directly, but only if nothing is built yet.
 */
namespace Corvane;

/// <summary>The state of a lot for a decoration from the architecture bureau's chests.</summary>
public sealed class PlayerCitySlotSurpriseDecor : PlayerCitySlot
{
    public int level { get; internal set; }

    public new CitySurpriseDecorSlotData? data => base.data as CitySurpriseDecorSlotData;

    public override int buildingLevel => level;

    public override bool IsBuilt => level > 0;

    /// <summary>
    /// With three levels, true from level 0 to 2. False if the data is missing.
    /// </summary>
    public bool CanUpgrade => level < (data?.levels.Length ?? 0);

    public void Upgrade()
    {
        if (!CanUpgrade)
            RequestBase.Fail($"Upgrade not possible for {data?.assetName}");
        level++;
    }

    public override void BuildInitial(int level)
    {
        if (IsBuilt)
            return;
        this.level = level;
        ResetInternal();
    }

    public override void Reset()
    {
        level = 0;
        ResetInternal();
    }
}
