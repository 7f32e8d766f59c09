/*
 * Once the mill is built, OnBuilt starts its animation and subscribes UpdateTooltip, which adds or
 * removes the pin at each Manufacture.Changed. A tap opens ManufactureScreen.
 */
using Corvane.Gui;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane;

/// <summary>A feed mill. Its sails turn, and a sign shows that there is feed to collect.</summary>
public sealed class ManufactureEntityBehaviour : BuildingEntityBehaviour
{
    Pin? _tooltip;

    public ManufactureEntity Mill => Manufacture.InstanceReadonly.buildings[SceneId]!;

    protected override void OnBuilt()
    {
        View.Alive()?.Model.PlayAnim("work");
        Manufacture.Changed += UpdateTooltip;
        Own(() => Manufacture.Changed -= UpdateTooltip);
    }

    protected override void OnTapBuilt() => ScreenController.Screen<ManufactureScreen>().Show(this).Forget();

    void UpdateTooltip()
    {
        // With 4 slots, 3 free ones mean that one is filled: 3 < 4, so the pin is due.
        bool isReady = Mill.CountFreeSlots() < Mill.storage.Length;
        // The field still refers to a pin after its removal, so Alive decides whether a new one is
        // needed.
        if (isReady && _tooltip.Alive() == null)
        {
            _tooltip = ui.AddUI(new Pin(Mill.Data.manufacture.RewardItem!.icon.guid) { Clicked = Tap }, Data.height + .2f);
            _tooltip.Bob();
        }
        else if (!isReady)
            _tooltip.DestroyObject();
    }
}
