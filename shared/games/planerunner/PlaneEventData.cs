namespace Corvane;

/// <summary>An event of plane races.</summary>
public class PlaneEventData : TLEEventData
{
    public override Type ProgressType => typeof(PlaneEventPromoProgress);

    public override IEnumerable<IDataValidate> GetValidationComponents() => base.GetValidationComponents().Append(islandData);
}

/// <summary>Progress with such an event. It needs the races to be played.</summary>
public abstract class PlaneEventPromoProgress : TLEEventPromoProgress;
