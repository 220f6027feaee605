namespace MorvellanCore;

/// <summary>Copies of one template that are handed out and taken back.</summary>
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
        Reserve(_reserve);
    }

    public Template PrefabObject { get; }

    public int reserved_count => freeObjectList.Count;

    /// <summary>makes copies until so many are free</summary>
    public void Reserve(int count)
    {
        while (freeObjectList.Count < count)
            PutAway(PrefabObject());
    }

    public Node Pop()
    {
        Reserve(1);
        if (!freeObjectList[^1].Exists())
        {
            var name = freeObjectList[^1].Name;
            MorvellanCoreUtil.LogError($"GameObjectPool Pop is null.. reserved is null {name}");
            freeObjectList.RemoveAll(IsGone);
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
        usingObjects.Remove(obj);
        if (obj.Exists() && !freeObjectList.Contains(obj))
            PutAway(obj);
    }

    public void ForcePushAll()
    {
        foreach (var used in usingObjects.ToArray())
            Push(used);
    }

    public bool IsUsing()
    {
        usingObjects.RemoveAll(IsGone);
        return usingObjects.Count > 0;
    }

    public void Destory()
    {
        foreach (var copy in usingObjects.Concat(freeObjectList))
            copy.Destroy();
        usingObjects.Clear();
        freeObjectList.Clear();
    }

    /// <summary>Without a parent, copies lie in the scene itself.</summary>
    void PutAway(Node obj)
    {
        obj.Active = false;
        var place = obj.Place;
        if ((parent ?? (obj.Parent == null ? Loop.Scenes.FirstOrDefault() : null)) is { } home)
            home.Add(obj);
        if (worldPositionStay)
            obj.Place = place;
        freeObjectList.Add(obj);
    }

    static bool IsGone(Node node) => !node.Exists();
}
