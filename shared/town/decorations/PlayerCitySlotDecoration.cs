/*
 * Tracks whether a decoration is built and when its construction ends. The first call of Build
 * takes the cost and starts the wait, and a second call after stepTime finishes it and gives the
 * reward. Speedup only ends the wait, so Build must still be called.
 */
using Corvane.Modules;

namespace Corvane;

public sealed class PlayerCitySlotDecoration : PlayerCitySlot
{
    public bool isBuilt { get; internal set; }

    /// <summary>The time at which construction ends, or null.</summary>
    public Timestamp stepTime { get; internal set; }

    public new CityDecorationSlotData? data => base.data as CityDecorationSlotData;

    public override bool IsBuilt => isBuilt;

    public override bool BuildInProgress => !stepTime.IsNull;

    public override Duration BaseBuildDuration => data?.duration ?? Duration.Zero;

    /// <summary>Starts construction, or finishes it if its time is up. A decoration without a duration is finished at once.</summary>
    public void Build()
    {
        if (isBuilt)
            RequestBase.Fail("Build not possible");
        var info = new TransactionInfo(TransactionSource.CityDecorBuild, data!.itemId);
        if (BuildInProgress)
        {
            if (!stepTime.Passed)
                RequestBase.Fail("Build not finished");
            Finish(info);
            return;
        }

        Inventory.Instance.Spend(data.cost, info);
        var duration = GetBuildDuration();
        // Without a wait, the same call takes the cost and gives the reward, and stepTime stays
        // null.
        if (duration.IsZero)
        {
            Finish(info);
            return;
        }
        buildDuration = duration;
        stepTime = Timestamp.Now + duration;
    }

    public void Speedup(int cash)
    {
        if (!SharedUtils.TrySpeedup(stepTime, cash, new TransactionInfo(TransactionSource.CityDecorSpeedup, data!.itemId)))
            RequestBase.Fail("Not enough cash to speed up");
        stepTime = Timestamp.Now;
    }

    /// <summary>
    /// Builds without cost or reward. The level is ignored, because decorations have none.
    /// </summary>
    public override void BuildInitial(int level)
    {
        if (isBuilt)
            return;
        // Cancels a running construction. Must come before isBuilt is set, because it clears that
        // flag.
        Reset();
        isBuilt = true;
    }

    public override void Reset()
    {
        isBuilt = false;
        stepTime = Timestamp.Null;
        ResetInternal();
    }

    /// <summary>
    /// Takes no cost, because Build has already spent it at the start.
    /// </summary>
    void Finish(TransactionInfo info)
    {
        isBuilt = true;
        stepTime = Timestamp.Null;
        buildDuration = Duration.Zero;
        Inventory.Instance.Award(data!.reward, checkStorage: false, info);
    }
}
