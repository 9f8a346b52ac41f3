namespace Roadmirth.Models;

/// Far away a vehicle is one mesh with its wheels, and a few more for what the game paints or switches.
/// The other slots' colours go into the corners. Parts of machines stay parts, so that their rigs work on.
static class Distant
{
    /// Through a window one sees what is across from it, in the cab's own shade.
    static readonly Vector3 window = Palette.Rgb(0x57544F);

    /// Mirrors: glass and chrome stay what they are, as their colour is what they show. One saw oncoming lorries get their windscreens.
    public static List<Node> Merge(Forge forge, IReadOnlyDictionary<Slot, Finish> looks, bool mirrors = false)
    {
        var nodes = new List<Node> { new("body") };
        foreach (var node in forge.Nodes)
        {
            bool stays = node.Parent != null;
            if (stays && (node.Wheel != null || node.Skins.Count < 2))
            {
                nodes.Add(node);
                continue;
            }
            var target = stays ? new Node(node.Name) { Pivot = node.Pivot } : nodes[0];
            if (stays) nodes.Add(target);
            var offset = node.Pivot - target.Pivot;
            if (node.Wheel == null) foreach (var (slot, skin) in node.Skins) Add(target, slot, skin, offset);
            else foreach (var (slot, skin) in WheelKinds.Far(node.Wheel, node.Pivot.X < 0)) Add(target, slot, skin, offset);
        }
        return nodes;

        void Add(Node target, Slot slot, List<Corner> skin, Vector3 offset)
        {
            var to = mirrors && slot is (Slot.Glass or Slot.Chrome) ? slot : Seen(slot);
            var colour = slot == Slot.Glass ? window : looks[slot].Colour * (looks[slot].Gloss > .85f ? .66f : 1); // metal without its mirror image
            var merged = target.Skin(to);
            foreach (var c in skin)
                merged.Add(c with
                {
                    At = c.At + offset, Tone = to == slot ? c.Tone : c.Tone * Vector3.Lerp(Vector3.One, colour, c.Share),
                    Share = to == slot ? c.Share : 0,
                });
        }
    }

    static Slot Seen(Slot slot) => slot switch
    {
        Slot.Paint2 or Slot.Paint3 or Slot.Tail or Slot.Brake or Slot.Beacon => slot,
        Slot.Head or Slot.Fog or Slot.Marker or Slot.SideMarker or Slot.Work => Slot.Head,
        _ => Slot.Paint,
    };
}
