/*
 * Groups optional sounds for using a tool and collecting recipes.
 */
namespace Corvane;

public class SoundRecipeData
{
    public SoundData? startToolEvent;
    public SoundData? applyToolEvent;
    public SoundData? stopToolEvent;
    public SoundData? collectRecipeEvent;
}
