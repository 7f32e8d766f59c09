namespace Corvane;

/// <summary>An event in which players compete in the river race, a race of planes.</summary>
public class PlaneEventData : TLEEventData
{
    public override Type ProgressType => typeof(PlaneEventPromoProgress);

    public override LocationType Location => LocationType.PlaneMiniGame;

    public override MiniGameType MiniGameType => MiniGameType.Plane;

    public override IEnumerable<IDataValidate> GetValidationComponents() => base.GetValidationComponents().Append(islandData);
}
