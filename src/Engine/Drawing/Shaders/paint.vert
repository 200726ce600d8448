layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec2 aPicture;
layout(location = 2) in vec4 aColour;
uniform mat4 uView;
uniform vec4 uPicturePlace;  // scale, offset
out vec2 vPicture;
out vec4 vColour, vMist;     // the fog's colour, and its share
void main() {
    vPicture = aPicture * uPicturePlace.xy + uPicturePlace.zw;
    vColour = aColour;
    vec3 way = aPlace - uCamera;
    float far = length(way), sun = pow(max(dot(way / far, uToSun), 0.0), 6.0);
    vMist = vec4(mix(uFog, uFogSun, sun), min(uFogShape.z, 1.0 - exp(-max(far - uFogShape.y, 0.0) * uFogShape.x)));
    gl_Position = uView * vec4(aPlace, 1.0);
}
