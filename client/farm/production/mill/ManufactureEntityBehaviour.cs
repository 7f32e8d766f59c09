/*
 * Once built, follows the shared manufacture state to keep the sign above the mill current, and
 * opens the mill's panel on a tap.
 */
using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A feed mill. A sign above it shows that feed is ready.</summary>
public sealed class ManufactureEntityBehaviour : BuildingEntityBehaviour
{
    public ManufactureEntity Mill => Manufacture.InstanceReadonly.buildings[SceneId]!;

    protected override void OnBuilt()
    {
        View.Alive()?.Model.PlayAnim("work");
        Own(Manufacture.Follow(UpdateTooltip));
    }

    protected override void OnTapBuilt() => ScreenController.Screen<ManufactureScreen>().Show(this).Forget();

    void UpdateTooltip()
    {
        // One filled slot is enough: of 3 slots, 2 free gives true, 3 free gives false.
        bool isReady = Mill.CountFreeSlots() < Mill.storage.Length;
        Sign.Show(isReady ? Mill.Data.manufacture.RewardItem!.icon.guid : null, Data.height + .2f);
    }
}
