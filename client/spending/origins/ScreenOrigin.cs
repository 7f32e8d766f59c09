
namespace Corvane.Spending;

/// <summary>Something that is got on a screen, and not in the world.</summary>
public sealed class ScreenOrigin(Func<Task> show) : Origin
{
    public override Task Show(ItemStack stack, bool needTap) => show();
}
