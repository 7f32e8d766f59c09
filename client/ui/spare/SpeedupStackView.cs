namespace Corvane.Gui;

/// <summary>What it costs to end a wait: "Free" for the last moments.</summary>
public sealed class SpeedupStackView(float size = 46) : NeedItemStackLite(size)
{
    /// <summary>The word is longer than a number.</summary>
    const float FreeScale = .8f;

    public override void SetData(ItemStack stack)
    {
        base.SetData(stack);
        bool isFree = stack.amount == 0;
        if (isFree)
        {
            count!.text = GlobalKeys.Free;
            icon!.Object.Active = false;
        }
        count!.Object.Scale = new(isFree ? FreeScale : 1);
    }
}
