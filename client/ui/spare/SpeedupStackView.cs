namespace Corvane.Gui;

/// <summary>Shows the price for ending a waiting time immediately. A price of 0 is shown as "Free".</summary>
public sealed class SpeedupStackView(float size = 46) : NeedItemStackLite(size)
{
    /// <summary>The scale of the word "Free", which is longer than a number.</summary>
    const float FreeScale = .8f;

    public override void SetData(ItemStack stack)
    {
        base.SetData(stack);
        bool isFree = stack.amount == 0;
        if (isFree)
        {
            count.text = GlobalKeys.Free;
            icon.Object.Active = false;
        }
        count.Object.Scale = new(isFree ? FreeScale : 1);
    }
}
