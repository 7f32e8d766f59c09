namespace Corvane.Gui.World;

/// <summary>A sign that appears above its entity automatically, for example when something is ready. It is destroyed when it closes.</summary>
public abstract class SignTooltip : ClickableEntityTooltip
{
    public override bool DestroyOnClose => true;

    /// <summary>False, because the player may be reading another tooltip when the sign appears.</summary>
    public override bool InfluenceOtherTips => false;
}
