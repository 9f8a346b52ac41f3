using System.Globalization;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Recorder;

/// From where a picture was taken, and where the rig was. Sharpness: how far away the picture's height is seen whole. Sun: where the light comes from.
readonly record struct Viewpoint(Vector3 Eye, Quaternion Turn, float Sharpness, Vector3 Truck, Quaternion TruckTurn, Vector3 Sun)
{
    const float wide = Motion.Width / (float)Motion.Height;

    public static Viewpoint Of(GameHost game)
    {
        var eye = game.Stage.Eye!;
        var truck = VehicleManager.Instance?.ActiveVehicle?.vc?.Thing ?? eye.Thing;
        return new(eye.Thing.WorldPosition, eye.Thing.WorldRotation, .5f / MathF.Tan(eye.FieldOfView * MathF.PI / 360), truck.WorldPosition, truck.WorldRotation, game.Stage.Air.ToSun);
    }

    /// From what the eye sees right, above and ahead of it, in metres, to the same from another viewpoint: for land, and for what goes with the truck.
    public (Matrix4x4 Land, Matrix4x4 Rig) To(Viewpoint other) => (Place(Eye, Turn) * Back(other.Eye, other.Turn), ToTruck * Place(other.Truck, other.TruckTurn) * Back(other.Eye, other.Turn));

    /// From the same to what is right of the truck, above its road and ahead of it.
    public Matrix4x4 ToTruck => Place(Eye, Turn) * Back(Truck, TruckTurn);

    /// As the truck sees it.
    public Vector3 ToSun => Vector3.Transform(Sun, Quaternion.Conjugate(TruckTurn));

    public Vector3 At(int x, int y, float away) => new Vector3(((x + .5f) / Motion.Width - .5f) * wide / Sharpness, (.5f - (y + .5f) / Motion.Height) / Sharpness, 1) * away;

    public (int X, int Y) Pixel(Vector3 at) => at.Z <= .01f ? (-1, -1) :
        ((int)MathF.Floor((.5f + at.X / at.Z * Sharpness / wide) * Motion.Width), (int)MathF.Floor((.5f - at.Y / at.Z * Sharpness) * Motion.Height));

    static Matrix4x4 Place(Vector3 at, Quaternion turn) => Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(at);
    static Matrix4x4 Back(Vector3 at, Quaternion turn) => Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(turn));

    public string Line() => string.Join(' ', new[] { Eye.X, Eye.Y, Eye.Z, Turn.X, Turn.Y, Turn.Z, Turn.W, Sharpness, Truck.X, Truck.Y, Truck.Z, TruckTurn.X, TruckTurn.Y, TruckTurn.Z, TruckTurn.W, Sun.X, Sun.Y, Sun.Z }
        .Select(static number => number.ToString(CultureInfo.InvariantCulture)));

    public static Viewpoint Read(string line)
    {
        float[] n = [.. line.Split(' ').Select(static number => float.Parse(number, CultureInfo.InvariantCulture))];
        return new(new(n[0], n[1], n[2]), new(n[3], n[4], n[5], n[6]), n[7], new(n[8], n[9], n[10]), new(n[11], n[12], n[13], n[14]), n.Length > 15 ? new(n[15], n[16], n[17]) : default); // older films know no sun
    }
}
