
namespace Corvane.Spending;

/// <summary>A source that is a screen instead of a place in the world.</summary>
/// <param name="show">Opens the screen.</param>
public sealed class ScreenOrigin(Func<Task> show) : Origin
{
    public override Task Show(ItemStack stack, bool needTap) => show();
}
