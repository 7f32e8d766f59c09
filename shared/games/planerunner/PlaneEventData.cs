namespace Corvane;

/// <summary>An event with the river race, in which players fly planes and compete for points.</summary>
public class PlaneEventData : TLEEventData
{
    public override Type ProgressType => typeof(PlaneEventPromoProgress);

    public override LocationType Location => LocationType.PlaneMiniGame;

    public override MiniGameType MiniGameType => MiniGameType.Plane;

    public override IEnumerable<IDataValidate> GetValidationComponents() => base.GetValidationComponents().Append(islandData);
}
