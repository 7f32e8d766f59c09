using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

// The field in which the player digs: its cells, and the way to the next field.
public sealed partial class GoldDiggerEventProgress
{
    public int AllRewardsCount => Data.field.AllRewardsCount;

    public bool HasClosedCells => this.field.HasClosedCells(Data.field); // Inside properties, field alone is a keyword.

    public bool CanActivateNextField => finishedField && HasAvailableMainRewards;

    public bool CanOpenCell(int x, int y) => field.CanOpenCell(Data.field, x, y);

    public GoldDiggerFieldProgress.CellState GetCellState(int x, int y) => field.GetCellState(Data.field, x, y);

    public (int Lines, int Corners) GetNeighborsMask(int x, int y) => field.GetNeighborsMask(Data.field, x, y);

    /// <summary>Digs a cell and gives the player the reward below it.</summary>
    public CellReward OpenCell(int x, int y)
    {
        // Analytics expect the number of cells including this one, but the pool from before the dig. GetReward may go on to the next pool.
        openedCellsAllFields++;
        var info = DescribeDig(x, y);
        Inventory.Instance.Spend(Data.eventCurrencyCost, info);
        field.OpenCell(Data.field, x, y);
        return GetReward(info);
    }

    /// <summary>Leaves the current field, whose main reward the player has received, and creates the next one.</summary>
    public void ActivateNextField()
    {
        if (!CanActivateNextField)
            RequestBase.Fail("Can't activate next field");
        TrackField();
        fieldResetCount++;
        ResetField();
    }

    /// <summary>Describes the digging of a cell for analytics.</summary>
    TransactionInfo DescribeDig(int x, int y)
    {
        string details = JsonSerializer.Serialize(new
        {
            position = $"{x},{y}",
            step_id = fieldResetCount,
            reward_pool = currentPoolIndex,
            minievent_guid = AnalyticsGuid
        });
        return new(TransactionSource.GoldDiggerReward, openedCellsAllFields, details);
    }

    /// <summary>Sends the analytics event that the player leaves the current field.</summary>
    void TrackField() =>
        AnalyticsEvent.GoldDiggerResetField(fieldResetCount + 1, openedCellsThisField, mainRewardReceivedMove, AnalyticsGuidJson).ServerTrack();

    /// <summary>Starts a field: closes all cells, and refills the pools of rewards.</summary>
    void ResetField()
    {
        finishedField = false;
        openedCellsThisField = 0;
        mainRewardReceivedMove = 0;
        RestartPools();
        field = new(Data.field);
    }
}
