using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Signs show limits in the unit that the player has chosen, also when he changes it under way.
sealed class SignUnits(Scenery scenery) : Component
{
    bool inMiles;

    protected override void OnUpdate()
    {
        if (inMiles == UnitFormatter.UseMph) return;
        inMiles = !inMiles;
        foreach (var (kilometres, miles) in LimitSigns.Twins) scenery.Grid.Recast(inMiles ? kilometres : miles, inMiles ? miles : kilometres);
    }
}
