/*
 * Keeps copies of a template in two lists, free and in use, so that nodes are reused rather than
 * created each time. Pop moves a copy from the free list to the used one, creating it if
 * necessary, and Push moves it back through Store, which deactivates it. Nodes may be destroyed
 * elsewhere while the pool still lists them, so Pop, Push and IsUsing check for that.
 */
namespace MorvellanCore;

/// <summary>A pool of reusable copies of one template.</summary>
public class GameObjectPool
{
    readonly List<Node> freeObjectList = [],
        usingObjects = [];
    readonly Node? parent;
    readonly bool activeWhenPop,
        worldPositionStay;

    public GameObjectPool(
        Template _prefab,
        int _reserve = 0,
        Node? _parent = null,
        bool _activeWhenPop = true,
        bool _worldPositionStay = false
    )
    {
        PrefabObject = _prefab;
        (parent, activeWhenPop, worldPositionStay) = (_parent, _activeWhenPop, _worldPositionStay);
        // Must come last, because Store reads the fields assigned above.
        Reserve(_reserve);
    }

    public Template PrefabObject { get; }

    public int reserved_count => freeObjectList.Count;

    /// <summary>Creates copies until at least count are free.</summary>
    public void Reserve(int count)
    {
        while (freeObjectList.Count < count)
            Store(PrefabObject());
    }

    public Node Pop()
    {
        Reserve(1);
        // The copy stored last is handed out first. If it was destroyed, all destroyed copies are
        // dropped, and a new one is made if none remain.
        if (!freeObjectList[^1].Exists())
        {
            var name = freeObjectList[^1].Name;
            MorvellanCoreUtil.LogError($"GameObjectPool Pop is null.. reserved is null {name}");
            freeObjectList.RemoveAll(IsDestroyed);
            Reserve(1);
        }
        var popped = freeObjectList[^1];
        freeObjectList.RemoveAt(freeObjectList.Count - 1);
        if (activeWhenPop)
            popped.Active = true;
        usingObjects.Add(popped);
        return popped;
    }

    public void Push(Node obj)
    {
        // Removal comes first, so a destroyed node also leaves the used list. Pushing a free copy
        // again has no effect, which keeps one node from being popped twice.
        usingObjects.Remove(obj);
        if (obj.Exists() && !freeObjectList.Contains(obj))
            Store(obj);
    }

    public void ForcePushAll()
    {
        // Push changes usingObjects, so the loop runs over a snapshot.
        foreach (var used in usingObjects.ToArray())
            Push(used);
    }

    public bool IsUsing()
    {
        // Copies destroyed elsewhere would otherwise count as in use forever.
        usingObjects.RemoveAll(IsDestroyed);
        return usingObjects.Count > 0;
    }

    public void Destory()
    {
        foreach (var copy in usingObjects.Concat(freeObjectList))
            copy.Destroy();
        usingObjects.Clear();
        freeObjectList.Clear();
    }

    /// <summary>
    /// Deactivates a copy and marks it free. If neither the pool nor the copy has a parent, the
    /// copy is added to the first scene.
    /// </summary>
    void Store(Node obj)
    {
        obj.Active = false;
        // Read before the node is added to a container, so that worldPositionStay can restore it
        // afterwards.
        var place = obj.Place;
        if ((parent ?? (obj.Parent == null ? Loop.Scenes.FirstOrDefault() : null)) is { } container)
            container.Add(obj);
        if (worldPositionStay)
            obj.Place = place;
        freeObjectList.Add(obj);
    }

    static bool IsDestroyed(Node node) => !node.Exists();
}
