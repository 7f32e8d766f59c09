using Corvane.Modules;

namespace Corvane;

/// <summary>Makes buildings of a district light up until the scenario ends, or turns their light off again.</summary>
public class HighlightDistrictStepData : ScenarioStepData
{
    public int districtId;
    public bool highlight = true;

    /// <summary>Whether residential buildings light up.</summary>
    public bool living;

    /// <summary>Whether the buildings that increase the town's prosperity light up.</summary>
    public bool infrastructure;

    public override string editorDescription => $"Highlight District {Bold(districtId + 1)} {Bold(highlight ? "ON" : "OFF")}";
    public override bool canTest => PlayerCity.InstanceReadonly.IsDistrictUnlocked(districtId);
}
