using Corvane.Modules;

namespace Corvane;

/// <summary>Asks other promotions to be in a certain state.</summary>
public class PromoStateRequirement
{
    /// <summary>All of them.</summary>
    public PromoData[] promos = [];

    public PromoState state;

    /// <summary>With <see cref="PromoState.NotStarted"/>: they can't start now either.</summary>
    public bool checkCanStart;

    /// <summary>With <see cref="PromoState.Completed"/>: how they may have ended; 0 for any end.</summary>
    public PromoCompleteMode mode;

    /// <summary>False asks each of them for the opposite.</summary>
    public bool modeIsEqual = true;

    /// <summary>Those that may run again count as not started once they have ended.</summary>
    public bool checkRestartable = true;

    public bool CheckCanStart => state == PromoState.NotStarted && checkCanStart;

    public bool Check => Array.TrueForAll(promos, promo => Fits(promo) == modeIsEqual);

    bool Fits(PromoData promo)
    {
        var promotions = Promotions.InstanceReadonly;
        var actual = promotions.GetState(promo, checkRestartable);
        if (actual != state)
            return false;
        if (state == PromoState.Completed && mode != 0)
            return promotions.completed[promo] is { } result && (result.completeMode & mode) != 0;
        return !CheckCanStart || !promo.Enabled || promo.GetRequirement(promo.NearestSchedule.id);
    }
}
