namespace Corvane.Events;

/// <summary>Lets offers take turns: in each round, every offer is chosen at most once.</summary>
sealed class OfferRotation
{
    readonly HashSet<PromoData> _chosenInThisRound = new(GameItemComparer.Default);

    /// <summary>Chooses the offer that ends first among those whose turn is still to come.</summary>
    /// <param name="offers">The available offers, at least one. If several end at the same time or never, the last of them is chosen first.</param>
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
