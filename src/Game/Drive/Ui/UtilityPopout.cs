using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// A tool: a panel that a key or a small button opens. Of all these panels one is open at a time. In the cab it may hide a
/// traffic light: one that opened by itself, or that one only reads, closes so, too, unless the truck is parked.
public sealed class UtilityPopout : Screen
{
    const float unused = 5; // seconds

    double used;
    /// The player has opened it, and closes it.
    bool isHis;
    /// There is nothing to choose in it.
    readonly Func<bool>? isRead;
    Node? focus;

    static Stand? Home => GameUiManager.Instance?.DriverScreen.Panel;

    /// The button, for those who use a pointer.
    public Node Opener { get; }

    public UtilityPopout(string icon, Node panel, Func<bool>? isRead = null)
    {
        this.isRead = isRead;
        (Modal, DrivingGoesOn) = (false, true);
        Content = panel;
        Opener = Purse.Button(icon, Toggle);
        this.Poll(IsForgotten, static (tool, isForgotten) => { if (isForgotten) tool.Close(); });
        this.Poll(static () => GameHost.Current.Input.Device.Now == Device.Gamepad, static (tool, hasPad) => tool.Modal = hasPad);
    }

    bool IsForgotten()
    {
        double now = GameHost.Current.Clock.RealNow;
        if (focus != Canvas!.Focus) (focus, used) = (Canvas.Focus, now);
        if (PointerWatch.IsUsed && Canvas!.Hot?.IsInside(this) == true || Vehicle.VehicleManager.Instance?.ActiveVehicle is not { IsOnFoot: false } truck || truck.IsHandbrakeApplied()) used = now;
        return (!isHis || isRead?.Invoke() == true) && now - used > unused;
    }

    /// A gamepad goes through it step by step, while triggers and stick go on driving. Keys have their own way to each switch.
    public override bool Press(Key key)
    {
        if (!Modal || key != Key.Back) return false;
        Close();
        return true;
    }

    public void Toggle()
    {
        used = GameHost.Current.Clock.RealNow;
        isHis = !IsOpen;
        if (IsOpen) Close();
        else Home?.ShowOnly(this);
    }

    /// Something in it was asked for by its own key, or has news.
    public void Keep()
    {
        used = GameHost.Current.Clock.RealNow;
        if (IsOpen) return;
        isHis = false;
        Home?.ShowOnly(this);
    }

    public static void CloseAllExcept(UtilityPopout? keep)
    {
        if (Home?.Top is UtilityPopout open && open != keep) open.Close();
    }
}
