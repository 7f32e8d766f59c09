namespace Corvane.Events;

/// <summary>Reports when the player has opened another district.</summary>
public sealed class DistrictOpenTrigger : PromoTrigger
{
    int _lastDistrict = PlayerCity.InstanceReadonly.lastDistrict;

    public DistrictOpenTrigger() => Own(PlayerCity.Follow(OnChanged));

    void OnChanged()
    {
        int before = _lastDistrict;
        _lastDistrict = PlayerCity.InstanceReadonly.lastDistrict;
        if (_lastDistrict > before)
            Report(PromoTriggers.OnDistrictOpen);
    }
}

/// <summary>Reports when the player has completed a stage of the season. Also reports the last completed stage once after each start of the game.</summary>
public sealed class SeasonPassStageUnlockedTrigger : PromoTrigger
{
    int _lastStage = -1;

    public SeasonPassStageUnlockedTrigger() => Own(SeasonPass.Follow(OnChanged));

    void OnChanged()
    {
        int before = _lastStage;
        _lastStage = SeasonPass.InstanceReadonly is { IsActive: true, progress: { } season } ? season.lastCompletedStage : -1;
        if (_lastStage >= 0 && _lastStage != before)
            Report(PromoTriggers.OnSeasonPassStageUnlocked);
    }
}

/// <summary>Reports when the player has bought the golden pass. If the player already has the pass, also reports it once after each game start.</summary>
public sealed class SeasonPassGoldenPassPurchasedTrigger : PromoTrigger
{
    bool _hasGoldenPass;

    public SeasonPassGoldenPassPurchasedTrigger() => Own(SeasonPass.Follow(OnChanged));

    void OnChanged()
    {
        bool before = _hasGoldenPass;
        _hasGoldenPass = SeasonPass.InstanceReadonly is { IsActive: true, progress.HasGoldenPass: true };
        if (_hasGoldenPass && !before)
            Report(PromoTriggers.OnSeasonPassGoldenPassPurchased);
    }
}
