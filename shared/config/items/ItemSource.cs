/*
 * Tells apart the kinds of places that items come from; an unset value reads as Factory, which is
 * 0.
 */
namespace Corvane;

public enum ItemSource
{
    Factory = 0,
    Field = 1,
    Tree = 2,
    Animals = 3,
    Manufacture = 4,
    Blast = 5,
    Hydroplane = 6,
    Cargoport = 7,
}
