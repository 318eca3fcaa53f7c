/*
 * Works out by reflection which fields and properties of a class are saved, then serves both file
 * reading and cloning from that list. Of keeps one instance for each class. Readers match file
 * entries through Find, IsUnread and a member's Order, while Copy moves values between two objects
 * and hands members that aren't plain to SavedValues.Copy, which comes back here for nested
 * records. Copy starts with reflection and counts its runs until a background task puts a compiled
 * delegate in its place.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine.Scene.Saving;

/// <summary>The saved members of a class, bases first, and the compiled copying of them.</summary>
internal sealed class SavedType
{
    /// <summary>
    /// DeclaredOnly lets the constructor visit each level by itself: private members of bases are
    /// found, and inherited ones aren't listed twice.
    /// </summary>
    private const BindingFlags OwnMembers
        = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Compiling takes as long as thousands of copies without it, and most classes of a game are copied a few times.</summary>
    private const int CopiesBeforeCompiling = 50;

    private static readonly ConcurrentDictionary<Type, SavedType> Types = new();

    private readonly Dictionary<string, SavedMember> _byName = [];
    private readonly Dictionary<string, SavedMember> _byBareName = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> _unread;
    private Action<object, object, CloneMap>? _compiled;
    private int _copies;

    private SavedType(Type type)
    {
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
            Members.InsertRange(0, level.GetMembers(OwnMembers).Where(IsSaved).Select(member => new SavedMember(member)));
        for (int i = 0; i < Members.Count; i++)
        {
            // SceneValueReader.Fill uses this as an index into an array of Members.Count entries,
            // so it must match the position in the list.
            Members[i].Order = i;
            // Bases come first, so a derived member replaces a base member of the same name here.
            _byName[Members[i].Name] = Members[i];
            _byBareName[BareName(Members[i].Name)] = Members[i];
            // An older name never displaces a name already there, and a later member whose current
            // bare name is the same takes it over.
            foreach (string name in Members[i].Info.GetCustomAttribute<SavedAttribute>()?.OlderNames ?? [])
                _byBareName.TryAdd(BareName(name), Members[i]);
        }
        _unread =
        [
            .. type.GetCustomAttributes<UnreadAttribute>().SelectMany(attribute => attribute.Names),
            .. type.GetFields().Where(field => field.IsDefined(typeof(NotSavedAttribute))).Select(field => field.Name),
        ];
    }

    public List<SavedMember> Members { get; } = [];

    /// <summary>
    /// Threads that race here may each build an instance, but all get the one that was stored.
    /// </summary>
    public static SavedType Of(Type type) => Types.GetOrAdd(type, static type => new(type));

    /// <summary>Finds a member by its name; older files write "m_" or "_" before it, or have another one.</summary>
    public SavedMember? Find(string name) => _byName.GetValueOrDefault(name) ?? _byBareName.GetValueOrDefault(BareName(name));

    /// <summary>Whether files may have an entry that nothing reads.</summary>
    public bool IsUnread(string name) => _unread.Contains(name);

    /// <summary>Copies all saved members from one object to another of the same class.</summary>
    public void Copy(object source, object target, CloneMap map)
    {
        if (_compiled is { } copy)
        {
            copy(source, target, map);
            return;
        }
        foreach (SavedMember member in Members)
        {
            object? value = member.Get(source);
            member.Set(target, member.IsPlain ? value : SavedValues.Copy(value, map));
        }
        // Only the copy that brings the count to exactly 50 starts the task; copies go on by
        // reflection until the delegate is set.
        if (Interlocked.Increment(ref _copies) == CopiesBeforeCompiling)
            Task.Run(() => _compiled = CompileCopy());
    }

    /// <summary>
    /// "m_speed" and "__speed" both become "speed".
    /// </summary>
    private static string BareName(string name) => name.StartsWith("m_", StringComparison.Ordinal) ? name[2..] : name.TrimStart('_');

    /// <summary>
    /// Public fields are saved unless marked otherwise, private fields and properties only with
    /// SavedAttribute; readonly fields and unsupported types never are.
    /// </summary>
    private static bool IsSaved(MemberInfo member)
    {
        bool isMarked = member.IsDefined(typeof(SavedAttribute));
        return member switch
        {
            FieldInfo field => (isMarked || (field.IsPublic && !field.IsDefined(typeof(NotSavedAttribute))))
                && !field.IsInitOnly && SavedValues.IsSupported(field.FieldType),
            PropertyInfo property => isMarked && property.CanWrite && SavedValues.IsSupported(property.PropertyType),
            _ => false,
        };
    }

    private Action<object, object, CloneMap> CompileCopy()
    {
        ParameterExpression source = Expression.Parameter(typeof(object)), target = Expression.Parameter(typeof(object));
        ParameterExpression map = Expression.Parameter(typeof(CloneMap));
        List<Expression> steps = [];
        foreach (SavedMember member in Members)
        {
            Type owner = member.Info.DeclaringType!;
            Expression Access(Expression from) => member.Info is FieldInfo field
                ? Expression.Field(As(from, owner), field)
                : Expression.Property(As(from, owner), (PropertyInfo)member.Info);
            Expression value = Access(source);
            if (!member.IsPlain)
                value = Expression.Convert(Expression.Call(typeof(SavedValues), nameof(SavedValues.Copy), [], Expression.Convert(value, typeof(object)), map), member.Type);
            steps.Add(Expression.Assign(Access(target), value));
        }
        // A block has the type of its last step; this makes it void, like the Action.
        steps.Add(Expression.Empty());
        return Expression.Lambda<Action<object, object, CloneMap>>(Expression.Block(steps), source, target, map).Compile();
    }

    /// <summary>
    /// Unbox refers to the struct inside its box, so assignments reach the target itself; Convert
    /// would yield a copy and lose them.
    /// </summary>
    private static UnaryExpression As(Expression value, Type type)
        => type.IsValueType ? Expression.Unbox(value, type) : Expression.Convert(value, type);
}
