namespace Corvane.Gui;

/// <summary>Shows a required item or currency. The colour of the number tells whether the player has enough.</summary>
public class NeedItemStackLite(float size = 46, bool below = false) : ItemStackView(size, below)
{
    public Color enoughColor { get; init; } = Palette.Cocoa;

    public Color notEnoughColor { get; init; } = Tone.Berry.Lip;

    /// <summary>An object that is only visible if the player has enough. It helps players who can't tell the colours apart.</summary>
    public SceneObject? enoughMark { get; init; }

    public override void SetData(ItemStack stack)
    {
        base.SetData(stack);
        if (GetCustomMode(stack)?.fontColor != null)
            return;
        bool isEnough = !stack.exists || Inventory.InstanceReadonly.Enough(stack);
        count.label.Color = isEnough ? enoughColor : notEnoughColor;
        enoughMark?.Active = stack.exists && isEnough;
    }
}
