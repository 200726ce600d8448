layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec3 aColour;
uniform mat4 uView;                          // world to clip space, the eye at the origin
out vec3 vColour;
void main() {
    vColour = aColour * aColour * (1.08 + 0.08 * aNormal.y);
    vec4 place = uView * vec4(aPlace, 1.0);
    gl_Position = vec4(place.xy, place.w * (0.9995 + 0.0004 * min(place.w, 800.0) / 800.0), place.w); // behind everything else
}
