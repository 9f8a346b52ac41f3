namespace Roadmirth.Game.Shell;

/// Which canvas lies over which.
public static class Order
{
    public const int Hud = 0, Menu = 10, Dialog = 20, Eyelids = 70, Fade = 80, Advert = 85, Loading = 90, Spinner = 95, Tools = 8000;
}
