using Corvane.Modules;

namespace Corvane;

/// <summary>Lets the buildings of a district light up until the scene ends.</summary>
public class HighlightDistrictStepData : ScenarioStepData
{
    public int districtId;
    public bool highlight = true;

    /// <summary>Those in which people live.</summary>
    public bool living;

    /// <summary>Those that make the town prosper.</summary>
    public bool infrastructure;

    public override string editorDescription => $"Highlight District {Bold(districtId + 1)} {Bold(highlight ? "ON" : "OFF")}";
    public override bool canTest => PlayerCity.InstanceReadonly.IsDistrictUnlocked(districtId);
}
