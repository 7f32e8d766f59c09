/*
 * Groups an entity's optional sounds; each of them may be null.
 */
namespace Corvane;

public class SoundEntityData
{
    public SoundData? tapEvent;
    public SoundData? tapProductEvent;
    public SoundData? dialogEvent;
}
