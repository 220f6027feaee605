namespace MorvellanEngine;

public static class ScreenPlace
{
    extension(Node node)
    {
        /// <summary>The position of the node's pivot in screen coordinates.</summary>
        public Vec2 Place
        {
            get => node.ToScreen.MapPoint(node.Pivot * node.Extent);
            set => node.At += node.InParent(value) - node.InParent(node.Place);
        }

        Vec2 InParent(Vec2 point) => node.Parent?.FromScreen(point) ?? point;
    }
}
