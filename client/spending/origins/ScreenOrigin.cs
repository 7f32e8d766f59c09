
namespace Corvane.Spending;

/// <summary>A source that is a screen instead of a place in the world.</summary>
public sealed class ScreenOrigin(Func<Task> show) : Origin
{
    public override Task Show(ItemStack stack, bool needTap) => show();
}
