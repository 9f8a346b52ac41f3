namespace Roadmirth.Game.Shell;

/// Something on the driver's screen that can be answered while the truck drives on: by its buttons, and by two keys when it
/// is its turn. Who has the turn is decided in one place, `DriverScreen`.
public abstract class Asking : Screen
{
    /// F gives the first answer, R the second.
    public Button? Answer { get; protected init; }
    public Button? Second { get; protected init; }
    /// The player sees his money beside it.
    public bool NamesPrice { get; init; }

    /// A place shows it to whoever halts there, and only driving off closes it: Escape means the pause.
    public virtual bool IsOfPlace => false;

    protected Asking() => Modal = false;

    /// Keys belong to the truck.
    public override bool Press(Key key) => false;
}
