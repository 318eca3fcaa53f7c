/*
 * The Lua host: Lua 5.1 as C# can use it safely.
 *
 * Lua reports an error by a long jump, which must never cross a C# frame, and an exception must never cross a C frame.
 * So there is one door in each direction:
 * - Lua calls C# through call_function. C# catches everything and answers with a mark; the error is raised here, after
 *   all C# frames are gone.
 * - C# calls whatever can raise through a host_... function, which runs it protected and answers with a status.
 *   Calls that can't raise (they neither allocate nor run metamethods) go to the Lua library directly.
 */
#include <stdint.h>
#include <stdio.h>
#include <stdlib.h>
#include <string.h>

#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>

#define EXPORT __attribute__((visibility("default")))

/* Stack slots that a C# function may use without asking. */
#define ROOM 64

/* What a C# function answers in place of a count of results. */
#define RAISE_TEXT (-1) /* an error with the text given to host_set_error, and a traceback */
#define RAISE_KEPT (-2) /* the error value given to host_keep_error, unchanged */
#define RAISE_PLAIN (-3) /* an error with just the text given to host_set_error */

/* A finalizer failed inside an allocation: beside the status codes of Lua. */
#define FINALIZER_ERROR 100

typedef int (*Runner)(lua_State *L, void *function);
typedef void *(*Finder)(int class_number, int member);

/* Scripts make and drop small tables all the time, so blocks up to SMALL bytes are kept for the next of their size. */
#define UNIT 16
#define SMALL 256
#define CHUNK 65536

typedef struct Free {
    struct Free *next;
} Free;

/* One for each Lua state, found through its allocator. */
typedef struct Host {
    lua_State *main;
    lua_State *running; /* the thread whose C# function runs now; NULL outside of them */
    size_t used;
    size_t limit;
    Free *small[SMALL / UNIT + 1]; /* by size in units */
    Free *chunks; /* what the small blocks are cut from */
    char *rest;   /* of the newest chunk */
    size_t rest_size;
} Host;

/* Fixed places in the registry. The functions that run protected wait there, so that calling one allocates nothing. */
enum {
    KEPT_ERROR = 1,
    FREE_PLACE,
    PUSH_TEXT,
    PUSH_FUNCTION,
    NEW_USERDATA,
    NEW_TABLE,
    GET,
    SET,
    RAW_SET,
    NEXT,
    TO_TEXT,
    NEW_REFERENCE,
    GROW_STACK,
    FILL_TABLE,
    COLLECT,
    OPEN_LIBRARIES,
    RECORD_NAMES, /* the last place: the names follow, of which C# knows the order */
};

static Runner run_function;   /* C#: runs a function, catches what it throws */
static Finder find_function;  /* C#: the function of a class's member */

static char *error_text;
static size_t error_length;

static Host *host_of(lua_State *L)
{
    void *host;
    lua_getallocf(L, &host);
    return host;
}

/* ---- Lua calls C# ---- */

static int traceback(lua_State *L) /* message -> message and traceback, or the message alone */
{
    lua_getfield(L, LUA_GLOBALSINDEX, "debug");
    if (!lua_istable(L, -1)) {
        lua_settop(L, 1);
        return 1;
    }
    lua_getfield(L, -1, "traceback");
    if (!lua_isfunction(L, -1)) {
        lua_settop(L, 1);
        return 1;
    }
    lua_pushvalue(L, 1);
    lua_pushinteger(L, 1);
    lua_call(L, 2, 1);
    return 1;
}

static int raise(lua_State *L, int how)
{
    lua_settop(L, 0);
    if (how == RAISE_KEPT) {
        lua_rawgeti(L, LUA_REGISTRYINDEX, KEPT_ERROR);
        if (lua_touserdata(L, -1) == &error_text)
            lua_pushnil(L);
    } else {
        lua_pushlstring(L, error_text, error_length);
        if (how == RAISE_TEXT)
            traceback(L);
    }
    return lua_error(L);
}

static int run(lua_State *L, void *function)
{
    Host *host = host_of(L);
    lua_State *previous = host->running;
    int results;
    if (!lua_checkstack(L, ROOM))
        return luaL_error(L, "stack overflow");
    host->running = L;
    results = run_function(L, function);
    host->running = previous;
    return results >= 0 ? results : raise(L, results);
}

/*
 * The members of bound classes number thousands, of which a game uses some. So their functions start out as numbers,
 * told from addresses by the lowest bit, and are looked up at the first call.
 */
static void *member_mark(int class_number, int member)
{
    return (void *)(((intptr_t)class_number << 32 | (intptr_t)member << 1) | 1);
}

static void *function_of(void *mark)
{
    intptr_t number = (intptr_t)mark;
    return number & 1 ? find_function((int)(number >> 32), (int)(number & 0xFFFFFFFF) >> 1) : mark;
}

static int call_function(lua_State *L)
{
    void *function = lua_touserdata(L, lua_upvalueindex(1));
    if ((intptr_t)function & 1) {
        function = function_of(function);
        lua_pushlightuserdata(L, function);
        lua_replace(L, lua_upvalueindex(1));
    }
    return run(L, function);
}

EXPORT void host_init(Runner runner, Finder finder)
{
    run_function = runner;
    find_function = finder;
}

/* The text of the error that the running C# function is about to end with. */
EXPORT void host_set_error(const char *text, size_t length)
{
    char *copy = realloc(error_text, length + 1);
    if (copy == NULL) {
        error_length = 0;
        return;
    }
    memcpy(copy, text, length);
    error_text = copy;
    error_length = length;
}

/* Pops the error value on top and keeps it, so that it can be raised unchanged later. */
EXPORT void host_keep_error(lua_State *L)
{
    if (lua_isnil(L, -1)) { /* it would give the place away, so a mark stands for it */
        lua_pop(L, 1);
        lua_pushlightuserdata(L, &error_text);
    }
    lua_rawseti(L, LUA_REGISTRYINDEX, KEPT_ERROR);
}

/* Whether a Lua function is waiting for C#, so that somebody can catch an error. */
EXPORT int host_is_called(lua_State *L)
{
    return host_of(L)->running != NULL;
}

EXPORT lua_State *lua_runningthread(lua_State *L)
{
    Host *host = host_of(L);
    return host->running != NULL ? host->running : host->main;
}

/* ---- C# calls what can raise ---- */

static int collect(lua_State *L)
{
    lua_gc(L, LUA_GCCOLLECT, 0);
    return 0;
}

EXPORT int host_checkstack(lua_State *L, int slots);

/*
 * Lua gives up when memory is out, without a look at its garbage. So that the next call finds room, the garbage is
 * collected here; doing so takes a little memory itself.
 */
EXPORT int host_pcall(lua_State *L, int arguments, int results, int handler)
{
    int function = lua_gettop(L) - arguments;
    int status = lua_pcall(L, arguments, results, handler);
    if (results == LUA_MULTRET && lua_gettop(L) - function > ROOM / 2) /* many results leave no room behind them */
        host_checkstack(L, ROOM);
    if (status == LUA_ERRMEM) {
        Host *host = host_of(L);
        size_t limit = host->limit;
        host->limit = SIZE_MAX;
        lua_rawgeti(L, LUA_REGISTRYINDEX, COLLECT);
        if (lua_pcall(L, 0, 0, 0) != 0)
            lua_pop(L, 1);
        host->limit = limit;
    }
    return status;
}

/* Runs a protected function with its arguments, which lie on top. */
static int protect(lua_State *L, int function, int arguments, int results)
{
    lua_rawgeti(L, LUA_REGISTRYINDEX, function);
    lua_insert(L, -1 - arguments);
    return host_pcall(L, arguments, results, 0);
}

/* A request for something that only allocates: it fails when memory is out, or when a finalizer raises meanwhile. */
typedef struct Request {
    int started;
    const void *data;
    size_t size;
    void *result;
} Request;

static int allocate(lua_State *L, int function, Request *request)
{
    int status;
    lua_rawgeti(L, LUA_REGISTRYINDEX, function);
    lua_pushlightuserdata(L, request);
    status = host_pcall(L, 1, 1, 0);
    return status == LUA_ERRRUN && request->started ? FINALIZER_ERROR : status;
}

static Request *begin(lua_State *L)
{
    Request *request = lua_touserdata(L, 1);
    request->started = 1;
    return request;
}

static int push_text(lua_State *L)
{
    Request *request = begin(L);
    lua_pushlstring(L, request->data, request->size);
    return 1;
}

EXPORT int host_pushlstring(lua_State *L, const char *text, size_t length)
{
    Request request = {0, text, length, NULL};
    return allocate(L, PUSH_TEXT, &request);
}

static int push_function(lua_State *L)
{
    Request *request = begin(L);
    lua_pushlightuserdata(L, (void *)request->data);
    lua_pushcclosure(L, call_function, 1);
    return 1;
}

EXPORT int lua_pushstdcallcfunction(lua_State *L, void *function)
{
    Request request = {0, function, 0, NULL};
    return allocate(L, PUSH_FUNCTION, &request);
}

static int new_userdata(lua_State *L)
{
    Request *request = begin(L);
    request->result = lua_newuserdata(L, request->size);
    return 1;
}

EXPORT int host_newuserdata(lua_State *L, size_t size, void **address)
{
    Request request = {0, NULL, size, NULL};
    int status = allocate(L, NEW_USERDATA, &request);
    *address = request.result;
    return status;
}

static int new_table(lua_State *L)
{
    Request *request = begin(L);
    lua_createtable(L, (int)request->size, (int)(intptr_t)request->data);
    return 1;
}

EXPORT int host_createtable(lua_State *L, int items, int fields)
{
    Request request = {0, (void *)(intptr_t)fields, (size_t)items, NULL};
    return allocate(L, NEW_TABLE, &request);
}

/* Reads without metamethods where that gives the same. The key lies on top and is replaced by the value. */
static int get_raw(lua_State *L, int table)
{
    if (!lua_istable(L, table))
        return 0;
    lua_pushvalue(L, table);
    lua_pushvalue(L, -2);
    lua_rawget(L, -2);
    if (lua_isnil(L, -1) && lua_getmetatable(L, -2)) {
        lua_pop(L, 3);
        return 0;
    }
    lua_replace(L, -3);
    lua_pop(L, 1);
    return 1;
}

static int get(lua_State *L) /* table, key */
{
    lua_gettable(L, 1);
    return 1;
}

EXPORT int host_gettable(lua_State *L, int table)
{
    if (get_raw(L, table))
        return 0;
    lua_pushvalue(L, table);
    lua_insert(L, -2);
    return protect(L, GET, 2, 1);
}

static int set(lua_State *L) /* key, value, table */
{
    lua_insert(L, 1);
    lua_settable(L, 1);
    return 0;
}

EXPORT int host_settable(lua_State *L, int table)
{
    lua_pushvalue(L, table);
    return protect(L, SET, 3, 0);
}

EXPORT int host_rawget(lua_State *L, int table)
{
    if (!lua_istable(L, table))
        return 0;
    lua_rawget(L, table);
    return 1;
}

EXPORT int host_rawgeti(lua_State *L, int table, int index)
{
    if (!lua_istable(L, table))
        return 0;
    lua_rawgeti(L, table, index);
    return 1;
}

static int raw_set(lua_State *L) /* key, value, table */
{
    luaL_checktype(L, 3, LUA_TTABLE);
    lua_insert(L, 1);
    lua_rawset(L, 1);
    return 0;
}

EXPORT int host_rawset(lua_State *L, int table)
{
    lua_pushvalue(L, table);
    return protect(L, RAW_SET, 3, 0);
}

EXPORT int host_rawseti(lua_State *L, int table, int index)
{
    lua_pushvalue(L, table);
    lua_pushinteger(L, index);
    lua_insert(L, -3);
    return protect(L, RAW_SET, 3, 0);
}

static int next(lua_State *L) /* key, table */
{
    luaL_checktype(L, 2, LUA_TTABLE);
    lua_insert(L, 1);
    return lua_next(L, 1) ? 2 : 0;
}

EXPORT int host_next(lua_State *L, int table, int *found)
{
    int top = lua_gettop(L), status;
    lua_pushvalue(L, table);
    status = protect(L, NEXT, 2, LUA_MULTRET);
    *found = lua_gettop(L) > top;
    return status;
}

EXPORT int host_setmetatable(lua_State *L, int object)
{
    if (!lua_istable(L, -1) && !lua_isnil(L, -1))
        return 0;
    lua_setmetatable(L, object);
    return 1;
}

static int to_text(lua_State *L)
{
    lua_tolstring(L, 1, NULL);
    return 1;
}

/* A number is converted in place, which allocates; all else is plain reading. */
EXPORT int host_tolstring(lua_State *L, int index, size_t *length, const char **text)
{
    if (lua_type(L, index) == LUA_TNUMBER) {
        int status, place = index > 0 || index <= LUA_REGISTRYINDEX ? index : lua_gettop(L) + index + 1;
        lua_pushvalue(L, place);
        status = protect(L, TO_TEXT, 1, 1);
        if (status != 0)
            return status;
        lua_replace(L, place);
    }
    *length = 0;
    *text = lua_tolstring(L, index, length);
    return 0;
}

EXPORT int host_objlen(lua_State *L, int index)
{
    char text[LUAI_MAXNUMBER2STR];
    return lua_type(L, index) == LUA_TNUMBER ? snprintf(text, sizeof text, LUA_NUMBER_FMT, lua_tonumber(L, index))
                                             : (int)lua_objlen(L, index);
}

/* A call with an error handler from the registry. */
EXPORT int host_call_handled(lua_State *L, int arguments, int results, int handler)
{
    int function = lua_gettop(L) - arguments, status;
    lua_rawgeti(L, LUA_REGISTRYINDEX, handler);
    lua_insert(L, function);
    status = host_pcall(L, arguments, results, function);
    lua_remove(L, function);
    return status;
}

static int new_reference(lua_State *L)
{
    lua_pushinteger(L, luaL_ref(L, LUA_REGISTRYINDEX));
    return 1;
}

EXPORT int host_ref(lua_State *L, int *reference)
{
    int status = protect(L, NEW_REFERENCE, 1, 1);
    if (status == 0) {
        *reference = (int)lua_tointeger(L, -1);
        lua_pop(L, 1);
    }
    return status;
}

EXPORT void host_unref(lua_State *L, int reference)
{
    luaL_unref(L, LUA_REGISTRYINDEX, reference);
}

static int grow_stack(lua_State *L)
{
    lua_pushboolean(L, lua_checkstack(L, (int)lua_tointeger(L, 1)));
    return 1;
}

EXPORT int host_checkstack(lua_State *L, int slots)
{
    int granted;
    lua_pushinteger(L, slots + ROOM); /* grown inside, where running out of memory is caught; then there is room */
    granted = protect(L, GROW_STACK, 1, 1) == 0 && lua_toboolean(L, -1);
    lua_pop(L, 1);
    return granted && lua_checkstack(L, slots);
}

typedef struct Members {
    const char *names; /* each ends with a zero byte, and an empty one ends the list */
    int class_number;
} Members;

static int fill_table(lua_State *L) /* table, members */
{
    const Members *members = lua_touserdata(L, 2);
    const char *name = members->names;
    int i;
    for (i = 0; *name != '\0'; i++) {
        size_t length = strlen(name);
        lua_pushlstring(L, name, length);
        lua_pushlightuserdata(L, member_mark(members->class_number, i));
        lua_pushcclosure(L, call_function, 1);
        lua_rawset(L, 1);
        name += length + 1;
    }
    return 0;
}

/* Stores the members of a class in the table on top, which stays. */
EXPORT int host_setmembers(lua_State *L, const char *names, int class_number)
{
    Members members = {names, class_number};
    lua_pushvalue(L, -1);
    lua_pushlightuserdata(L, &members);
    return protect(L, FILL_TABLE, 2, 0);
}

/* ---- Vectors and rectangles ---- */

/* Reads a field by the number of its name. Plain tables need none of the care that a metamethod does. */
static int get_known(lua_State *L, int table, int name)
{
    lua_rawgeti(L, LUA_REGISTRYINDEX, RECORD_NAMES + name);
    if (lua_istable(L, table)) {
        lua_rawget(L, table);
        if (!lua_isnil(L, -1))
            return 0;
        lua_pop(L, 1);
        lua_rawgeti(L, LUA_REGISTRYINDEX, RECORD_NAMES + name);
    }
    return host_gettable(L, table);
}

/* Calls the scripts' constructor by the number of its name. Leaves exactly one value: the record, or an error message. */
EXPORT void host_pushrecord(lua_State *L, int constructor, const float *values, int count)
{
    int i;
    get_known(L, LUA_GLOBALSINDEX, constructor);
    for (i = 0; i < count; i++)
        lua_pushnumber(L, values[i]);
    host_pcall(L, count, 1, 0);
}

/* Reads the fields, whose names follow the constructor's. */
EXPORT int host_torecord(lua_State *L, int record, int constructor, float *values, int count)
{
    int i, status, place = record > 0 ? record : lua_gettop(L) + record + 1;
    for (i = 0; i < count; i++) {
        status = get_known(L, place, constructor + 1 + i);
        if (status != 0)
            return status;
        values[i] = (float)lua_tonumber(L, -1);
        lua_pop(L, 1);
    }
    return 0;
}

/* ---- Members of bound classes ---- */

/*
 * The indexers turn obj.Member, obj.Prop and obj.Prop = value into the functions Member, get_Prop and set_Prop of the
 * class's member table or of the nearest parent's. What they found they remember: a method as the function itself, an
 * accessor as the address of its C# function, which is then called without a detour through Lua.
 */
#define MEMBERS lua_upvalueindex(1)
#define KNOWN lua_upvalueindex(2)

static int unknown_member(lua_State *L, const char *problem)
{
    const char *class_name, *member;
    if (lua_type(L, 1) == LUA_TTABLE)
        lua_pushvalue(L, 1);
    else if (!lua_getmetatable(L, 1))
        lua_newtable(L);
    lua_pushliteral(L, "name");
    lua_rawget(L, -2);
    class_name = lua_tostring(L, -1);
    member = lua_isstring(L, 2) ? lua_tostring(L, 2) : luaL_typename(L, 2);
    lua_pushfstring(L, problem, class_name != NULL ? class_name : "object", member);
    lua_replace(L, 1);
    lua_settop(L, 1);
    traceback(L);
    return lua_error(L);
}

/* Finds a function by prefix and key in the member chain, remembers it if it is one of ours, and leaves it on top. */
static int find_accessor(lua_State *L, const char *prefix)
{
    if (lua_type(L, 2) != LUA_TSTRING)
        return 0;
    lua_pushfstring(L, "%s%s", prefix, lua_tostring(L, 2));
    lua_gettable(L, MEMBERS);
    if (lua_isnil(L, -1))
        return 0;
    if (lua_tocfunction(L, -1) == call_function && lua_getupvalue(L, -1, 1) != NULL) {
        void *function = function_of(lua_touserdata(L, -1));
        lua_pop(L, 1);
        lua_pushvalue(L, 2);
        lua_pushlightuserdata(L, function);
        lua_rawset(L, KNOWN);
    }
    return 1;
}

/* Reads the member named at index 2. The first values of the stack are the getter's arguments. */
static int index_member(lua_State *L, int arguments)
{
    lua_pushvalue(L, 2);
    lua_rawget(L, KNOWN);
    if (lua_islightuserdata(L, -1)) {
        void *getter = lua_touserdata(L, -1);
        lua_settop(L, arguments);
        return run(L, getter);
    }
    if (!lua_isnil(L, -1))
        return 1;
    lua_pushvalue(L, 2);
    lua_gettable(L, MEMBERS);
    if (!lua_isnil(L, -1)) {
        lua_pushvalue(L, 2);
        lua_pushvalue(L, -2);
        lua_rawset(L, KNOWN);
        return 1;
    }
    if (!find_accessor(L, "get_"))
        return unknown_member(L, "%s has no member '%s'");
    lua_replace(L, 2);
    lua_settop(L, 2);
    if (arguments > 0)
        lua_insert(L, 1);
    lua_call(L, arguments, 1);
    return 1;
}

static int object_index(lua_State *L) /* object, key */
{
    return index_member(L, 1);
}

static int class_index(lua_State *L) /* class table, key */
{
    return index_member(L, 0);
}

/* Writes the member named at index 2. */
static int set_member(lua_State *L, int arguments)
{
    lua_pushvalue(L, 2);
    lua_rawget(L, KNOWN);
    if (lua_islightuserdata(L, -1)) {
        void *setter = lua_touserdata(L, -1);
        lua_settop(L, 3);
        lua_remove(L, 2);
        if (arguments == 1)
            lua_remove(L, 1);
        run(L, setter);
        return 0;
    }
    if (!find_accessor(L, "set_"))
        return unknown_member(L, "%s has no member '%s' that can be set");
    lua_replace(L, 2);
    lua_settop(L, 3); /* target, setter, value */
    lua_pushvalue(L, 2);
    if (arguments == 2)
        lua_pushvalue(L, 1);
    lua_pushvalue(L, 3);
    lua_call(L, arguments, 0);
    return 0;
}

static int object_newindex(lua_State *L) /* object, key, value */
{
    return set_member(L, 2);
}

static int class_newindex(lua_State *L) /* class table, key, value */
{
    return set_member(L, 1);
}

static int make_indexer(lua_State *L, lua_CFunction indexer)
{
    luaL_checktype(L, 1, LUA_TTABLE);
    lua_settop(L, 1);
    lua_newtable(L);
    lua_pushcclosure(L, indexer, 2);
    return 1;
}

static int cs_index(lua_State *L) { return make_indexer(L, object_index); }
static int cs_newindex(lua_State *L) { return make_indexer(L, object_newindex); }
static int csmt_index(lua_State *L) { return make_indexer(L, class_index); }
static int csmt_newindex(lua_State *L) { return make_indexer(L, class_newindex); }

/* ---- States ---- */

static void *take(Host *host, size_t size)
{
    size_t units = (size + UNIT - 1) / UNIT;
    void *block;
    if (size > SMALL)
        return malloc(size);
    block = host->small[units];
    if (block != NULL) {
        host->small[units] = host->small[units]->next;
        return block;
    }
    if (host->rest_size < units * UNIT) { /* what is left of the old chunk is lost: less than one block */
        Free *chunk = malloc(CHUNK);
        if (chunk == NULL)
            return NULL;
        chunk->next = host->chunks;
        host->chunks = chunk;
        host->rest = (char *)chunk + UNIT;
        host->rest_size = CHUNK - UNIT;
    }
    block = host->rest;
    host->rest += units * UNIT;
    host->rest_size -= units * UNIT;
    return block;
}

static void give_back(Host *host, void *block, size_t size)
{
    size_t units = (size + UNIT - 1) / UNIT;
    if (size > SMALL)
        free(block);
    else if (size > 0) {
        ((Free *)block)->next = host->small[units];
        host->small[units] = block;
    }
}

static void *reallocate(void *data, void *block, size_t old_size, size_t new_size)
{
    Host *host = data;
    void *moved = NULL;
    if (new_size > old_size && host->used - old_size + new_size > host->limit)
        return NULL;
    if (old_size > SMALL && new_size > SMALL)
        moved = realloc(block, new_size);
    else if (new_size > 0) {
        moved = take(host, new_size);
        if (moved != NULL && old_size > 0)
            memcpy(moved, block, old_size < new_size ? old_size : new_size);
    }
    if (moved == NULL && new_size > 0) {
        if (new_size > old_size)
            return NULL;
        moved = block; /* Lua relies on shrinking */
    } else if (old_size <= SMALL || new_size <= SMALL)
        give_back(host, block, old_size);
    host->used += new_size - old_size;
    return moved;
}

static void free_host(Host *host)
{
    while (host->chunks != NULL) {
        Free *next = host->chunks->next;
        free(host->chunks);
        host->chunks = next;
    }
    free(host);
}

static int panic(lua_State *L)
{
    const char *message = lua_tostring(L, -1);
    fprintf(stderr, "unprotected error in call to Lua API (%s)\n", message != NULL ? message : "");
    abort();
}

static int open_libraries(lua_State *L)
{
    luaL_openlibs(L);
    return 0;
}

static const struct {
    int place;
    lua_CFunction function;
} protected_functions[] = {
    {PUSH_TEXT, push_text}, {PUSH_FUNCTION, push_function}, {NEW_USERDATA, new_userdata}, {NEW_TABLE, new_table},
    {GET, get}, {SET, set}, {RAW_SET, raw_set}, {NEXT, next},
    {TO_TEXT, to_text}, {NEW_REFERENCE, new_reference}, {GROW_STACK, grow_stack},
    {FILL_TABLE, fill_table}, {COLLECT, collect}, {OPEN_LIBRARIES, open_libraries},
};

static int set_up(lua_State *L) /* names of the records */
{
    const char *name = lua_touserdata(L, 1);
    size_t i;
    for (i = KEPT_ERROR; i < RECORD_NAMES; i++) { /* in order, so that references given later come behind */
        lua_pushboolean(L, 0);
        lua_rawseti(L, LUA_REGISTRYINDEX, (int)i);
    }
    for (i = RECORD_NAMES; *name != '\0'; i++, name += strlen(name) + 1) {
        lua_pushstring(L, name);
        lua_rawseti(L, LUA_REGISTRYINDEX, (int)i);
    }
    for (i = 0; i < sizeof protected_functions / sizeof *protected_functions; i++) {
        lua_pushcfunction(L, protected_functions[i].function);
        lua_rawseti(L, LUA_REGISTRYINDEX, protected_functions[i].place);
    }
    /* The list of free references exists from now on, so releasing one never allocates. */
    lua_pushboolean(L, 1);
    luaL_unref(L, LUA_REGISTRYINDEX, luaL_ref(L, LUA_REGISTRYINDEX));
    return 0;
}

/* The names of records: constructor and fields of each. Every name ends with a zero byte, and an empty one ends the list. */
EXPORT lua_State *host_newstate(size_t memory_limit, char *record_names)
{
    Host *host = calloc(1, sizeof *host);
    lua_State *L;
    if (host == NULL)
        return NULL;
    host->limit = memory_limit;
    L = lua_newstate(reallocate, host);
    if (L == NULL) {
        free_host(host);
        return NULL;
    }
    host->main = L;
    lua_atpanic(L, panic);
    if (lua_cpcall(L, set_up, record_names) != 0 || !lua_checkstack(L, 1000)) {
        lua_close(L);
        free_host(host);
        return NULL;
    }
    return L;
}

EXPORT int host_openlibs(lua_State *L)
{
    return protect(L, OPEN_LIBRARIES, 0, 0);
}

EXPORT void host_close(lua_State *L)
{
    Host *host = host_of(L);
    lua_close(host->main);
    free_host(host);
}

EXPORT void host_set_memory_limit(lua_State *L, size_t bytes)
{
    host_of(L)->limit = bytes;
}

static int define_indexers(lua_State *L)
{
    lua_register(L, "cs_index", cs_index);
    lua_register(L, "cs_newindex", cs_newindex);
    lua_register(L, "csmt_index", csmt_index);
    lua_register(L, "csmt_newindex", csmt_newindex);
    return 0;
}

EXPORT void exp_setup_luastate(lua_State *L)
{
    if (lua_cpcall(L, define_indexers, NULL) != 0)
        lua_pop(L, 1);
}

/* The host keeps nothing of a state outside of the state itself. */
EXPORT void exp_clear_luastate(void)
{
    free(error_text);
    error_text = NULL;
    error_length = 0;
}
