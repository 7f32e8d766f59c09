using Corvane.Modules;

namespace Corvane;

/// <summary>Requires that other promotions are in a certain state.</summary>
public class PromoStateRequirement
{
    /// <summary>The promotions to check. All of them must meet the conditions, or none of them if <see cref="modeIsEqual"/> is false.</summary>
    public PromoData[] promos = [];

    public PromoState state;

    /// <summary>Whether <see cref="PromoState.NotStarted"/> excludes promotions that could start now.</summary>
    public bool checkCanStart;

    /// <summary>The ways in which the promotions may have ended, or 0 for any. Used only with <see cref="PromoState.Completed"/>.</summary>
    public PromoCompleteMode mode;

    /// <summary>True if all <see cref="promos"/> must meet the conditions, false if none of them may.</summary>
    public bool modeIsEqual = true;

    /// <summary>Whether a promotion that has ended counts as <see cref="PromoState.NotStarted"/> if it can run again.</summary>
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
