namespace Corvane.Events;

/// <summary>Lets offers take turns: in each round, every offer is chosen at most once.</summary>
sealed class OfferRotation
{
    readonly HashSet<PromoData> _chosenInThisRound = new(GameItemComparer.Default);

    /// <summary>Chooses the offer that ends first, among those that weren't chosen in this round. Offers without an end come last.</summary>
    /// <param name="offers">The available offers, at least one. Of those with the same end, the last one is chosen first.</param>
    public PromoBehaviour ChooseNext(PromoBehaviour[] offers)
    {
        if (_chosenInThisRound.Count >= offers.Length)
            _chosenInThisRound.Clear();
        // MinBy returns the first of several equal offers, so the order is reversed.
        var next = offers.Where(offer => !_chosenInThisRound.Contains(offer.Data)).Reverse().MinBy(offer => offer.TimeRange?.end ?? Timestamp.Maximum)!;
        _chosenInThisRound.Add(next.Data);
        return next;
    }
}
