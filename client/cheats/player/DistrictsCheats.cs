/*
 * Unlocks the town's districts in order, with one request per click.
 */
namespace Cheats.Widgets;

public sealed class DistrictsCheats() : BaseCheatWidget(weight: 11)
{
    protected override void OnDraw(DebugGui gui)
    {
        // An index from 0: with 10 districts, the button disappears at 9.
        if (PlayerCity.InstanceReadonly.lastDistrict >= CityData.Instance.districts.Length - 1)
            gui.Text("All districts already unlocked");
        else if (CheatButton(gui, "Unlock next district"))
            Unlock().Forget();
    }

    static async Task Unlock() => await new Cheat.UnlockNextDistrict();
}
