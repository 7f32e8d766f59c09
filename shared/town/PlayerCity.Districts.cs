namespace Corvane.Modules;

// The districts, which players unlock one after another. Their ids are their indices in CityData.
public sealed partial class PlayerCity
{
    IEnumerable<CitySlotInstanceData> UnlockedLots =>
        Enumerable.Range(0, CityData.Instance.districts.Length).Where(IsDistrictUnlocked).SelectMany(CityData.Instance.GetSlots);

    public bool IsDistrictUnlocked(int id) => id <= lastDistrict;

    /// <summary>Unlocks the next district and tells other features about it. The request fails if all districts are unlocked.</summary>
    /// <param name="info">Not used.</param>
    public void OpenNextDistrict(TransactionInfo info)
    {
        if (lastDistrict >= CityData.Instance.districts.Length - 1)
            RequestBase.Fail("No more districts");
        OpenDistrict(lastDistrict + 1, info);
        DispatchServerEvent(new UnlockDistrictEvent());
        // Brings points in the town week.
        CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.OpenDistrict, ItemId.None, 1);
    }

    /// <summary>Unlocks a district, builds what players get automatically with it, and adds the population and prosperity of these buildings.</summary>
    /// <param name="id">The id of the district. It must not have been opened before, because its buildings would then count twice.</param>
    /// <param name="info">Not used.</param>
    public void OpenDistrict(int id, TransactionInfo info)
    {
        lastDistrict = Math.Max(lastDistrict, id); // Comes first, because only the lots of unlocked districts are stored.
        foreach (var lot in CityData.Instance.GetSlots(id))
        {
            var slot = slots[lot.sceneId]!;
            if (lot.initialLevel > 0)
                slot.BuildInitial(lot.initialLevel);
            AddContribution(slot);
        }
    }

    /// <summary>Raised when the player has unlocked a district.</summary>
    public readonly record struct UnlockDistrictEvent : IServerEvent;

    /// <summary>Notifies its subscribers when <see cref="lastDistrict"/> changes.</summary>
    public sealed class OpenDistrictObserver : Filter<OpenDistrictObserver>
    {
        public override int GetValue() => module.lastDistrict;
    }
}
