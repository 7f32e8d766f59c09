using Corvane.Events;

namespace Corvane.Town;

// The dog's wish for a house. Until it has one, it sometimes dreams of it: its tooltip shows a thought bubble for some seconds.
// If a premium doghouse is on sale at that time, a click on the dog opens the offer.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>How often the dog has shown its dream since it was spawned.</summary>
    int _showDreamCount;

    bool DreamStateActive => DogEntityTooltip is { DreamStateActive: true };

    bool CanShowDream => !DreamStateActive && _showDreamCount < FarmDogData.Instance.dreamLimitPerSession;

    CitySlotSkinPromoBehaviour? DreamOffer => DreamStateActive ? GetPremiumDoghousePromo() : null;

    /// <summary>Whether the dog can get another house: its first one, or a premium one that is on sale.</summary>
    static bool CanGetHouse => !Dog.BuiltAnyDoghouse || GetPremiumDoghousePromo() != null;

    /// <summary>Lets the dog react when it gets a house, and when it can't get another one any more.</summary>
    void FollowHouses()
    {
        OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
        // A dog that can't get a house now has no dream that would have to end.
        if (CanGetHouse)
            OwnWhileSpawned(Promotions.Follow(OnPromoUpdated));
    }

    void TryShowDream()
    {
        if (!CanShowDream)
            return;
        ShowEntityTooltip(showDream: true);
        _showDreamCount++;
    }

    /// <summary>Cheers the dog up when it gets its first house.</summary>
    void OnFarmDogChanged()
    {
        if (Dog.BuiltAnyDoghouse && _currentAnimationState == AnimationState.Sad)
            PlayAnimation(AnimationState.Happy);
    }

    /// <summary>Ends the dream as soon as the dog can't get another house. Then stops listening, so that the dog ignores later offers.</summary>
    void OnPromoUpdated()
    {
        if (CanGetHouse)
            return;
        Promotions.Changed -= OnPromoUpdated;
        // A tooltip with a reward stays open until the player collects it.
        if (Farm is { CanClaimDailyReward: false })
            DogEntityTooltip?.Close();
        // If the dog has a premium house, the player has usually just bought it, which ends the offer.
        if (Dog.BuiltPremiumDoghouse)
            PlayAnimation(AnimationState.Happy);
    }

    /// <summary>Returns the current offer of a premium doghouse, or null.</summary>
    static CitySlotSkinPromoBehaviour? GetPremiumDoghousePromo() => PromoSystem.GetActivePromos(PromoLocationType.Home)
        .OfType<CitySlotSkinPromoBehaviour>()
        .FirstOrDefault(offer => offer.IsVisible && CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)?.SlotSkins.Contains(offer.Skin) == true);
}
