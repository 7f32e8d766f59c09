namespace Corvane.Events;

/// <summary>Lets offers take turns: in each round, every offer is chosen at most once. Those that end soonest come first.</summary>
sealed class OfferRotation
{
    /// <summary>The offers that had their turn. They still count after their end, so that a round can be over before all other offers were chosen.</summary>
    readonly HashSet<PromoData> _chosenInThisRound = new(GameItemComparer.Default);

    /// <summary>Chooses the next offer, and counts it for this round.</summary>
    /// <param name="offers">The available offers, at least one. Of those with the same end, the last one is chosen first.</param>
    public PromoBehaviour ChooseNext(PromoBehaviour[] offers)
    {
        if (_chosenInThisRound.Count >= offers.Length)
            _chosenInThisRound.Clear();
        var remaining = offers.Where(offer => !_chosenInThisRound.Contains(offer.Data));
        var next = remaining.OrderByDescending(offer => offer.TimeRange?.end ?? Timestamp.Maximum).Last();
        _chosenInThisRound.Add(next.Data);
        return next;
    }
}
